import { StyleSheet, View } from 'react-native';

import { Icon, type Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface NoticeProps {
  glyph?: Glyph;
  color?: string;
  /** Shown as given. */
  children: string;
}

/** What to know before going on, above a form or a list. */
export function Notice({ glyph = UI_GLYPHS.warning, color = TONES.amber, children }: NoticeProps) {
  const { colors, ink } = useTones();
  return (
    <View style={[styles.notice, { backgroundColor: colors.surface, borderLeftColor: color }]}>
      <Icon glyph={glyph} size={16} color={ink(color)} />
      <Text variant="caption" style={styles.text}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderLeftWidth: 4,
  },
  text: { flex: 1, lineHeight: 17 },
});
