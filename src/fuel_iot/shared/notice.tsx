import { StyleSheet, View } from 'react-native';

import { Icon, type Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Text, UI_GLYPHS, useTones } from '@/kit';

/** What to know before going on, above a form or a list. */
export function Notice({ glyph = UI_GLYPHS.warning, children }: { glyph?: Glyph; children: string }) {
  const { colors, ink } = useTones();
  return (
    <View style={[styles.notice, { backgroundColor: colors.surface, borderLeftColor: TONES.amber }]}>
      <Icon glyph={glyph} size={16} color={ink(TONES.amber)} />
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
