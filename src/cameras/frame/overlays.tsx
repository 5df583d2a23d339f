/** What lies over a picture. It is alike in both themes, since the picture is. */
import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, TONES } from '@/kit';

/** White text can be read on it over the brightest picture. */
export const SHADE = '#000000a6';

interface RoundButtonProps {
  /** What it does: English, translated here. */
  label: TextKey;
  onPress: () => void;
  glyph?: GlyphName;
  /** Of the glyph. */
  color?: string;
  ground?: string;
  size?: number;
  disabled?: boolean;
  /** In place of a glyph. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

export function RoundButton(props: RoundButtonProps) {
  const { label, onPress, glyph, color = TONES.white, ground = SHADE, size = 44, disabled, children, style } = props;
  const t = useT();
  return (
    <Pressable
      role="button"
      accessibilityLabel={t(label)}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.middle,
        { width: size, height: size, borderRadius: size / 2, backgroundColor: ground },
        pressed && styles.pressed,
        style,
      ]}
    >
      {children ?? <Icon name={glyph} size={Math.round(size * 0.45)} color={disabled ? '#666666' : color} />}
    </Pressable>
  );
}

interface PictureBadgeProps {
  /** Shown as given. */
  text: string;
  /** Red and with a white dot, for a picture that runs. */
  running?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function PictureBadge({ text, running, style }: PictureBadgeProps) {
  return (
    <View style={[styles.badge, { backgroundColor: running ? TONES.darkRed : SHADE }, style]}>
      {running ? <View style={styles.dot} /> : null}
      <Text maxFontSizeMultiplier={1.3} variant="note" weight="bold" tone="white" style={styles.figures}>
        {text}
      </Text>
    </View>
  );
}

/** Covers its parent until the picture comes, and lets touches through. The message is shown as given. */
export function Veil({ message }: { message?: string }) {
  const t = useT();
  return (
    <View style={[StyleSheet.absoluteFill, styles.middle, styles.veil]}>
      <ActivityIndicator accessibilityLabel={t('Loading')} color={TONES.white} />
      {message ? (
        <Text variant="caption" tone="white" style={styles.message}>
          {message}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  middle: { alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 4,
    pointerEvents: 'none',
  },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: TONES.white },
  figures: { fontVariant: ['tabular-nums'] },
  veil: { gap: 8, padding: 8, backgroundColor: SHADE, pointerEvents: 'none' },
  message: { textAlign: 'center' },
});
