import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { whyUnread } from '@/core/server/failure_texts';
import { hasSessionEnded } from '@/core/server/replies';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { Button } from '../buttons/button';
import { UI_GLYPHS } from '../look/glyphs';
import { readable } from '../look/ink';
import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface OldNoticeProps {
  /** Default: that the server cannot be reached. */
  text?: string;
  /** Why it could not be read again: what the server refuses, it says why. */
  failed?: unknown;
  onRetry?: () => void;
  /** Small, and on a map. */
  floating?: boolean;
}

/** Says that what shows is old, or not all: it could not be read again. */
export function OldNotice({ text, failed, onRetry, floating }: OldNoticeProps) {
  const t = useT();
  const { colors, error } = useTones();
  const ink = floating ? TONES.white : readable(error, colors.dangerLight);
  const backgroundColor = floating ? TONES.darkRed : colors.dangerLight;
  return (
    <View role="status" style={[styles.notice, floating && styles.floating, { backgroundColor }]}>
      <Icon name={UI_GLYPHS.warning} size={14} color={ink} />
      <Text
        maxFontSizeMultiplier={floating ? 1.3 : undefined}
        variant="caption"
        weight="semibold"
        color={ink}
        style={styles.text}
      >
        {text ?? t(whyUnread(failed))}
      </Text>
      {onRetry && !hasSessionEnded(failed) && (
        <Button title={t('Retry')} size="sm" variant="secondary" onPress={onRetry} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 12, paddingVertical: 6 },
  floating: { flexShrink: 1, borderRadius: 12, boxShadow: '0 1px 4px #00000033' },
  text: { flexGrow: 1, flexShrink: 1 },
});
