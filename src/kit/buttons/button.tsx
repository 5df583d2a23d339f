import { createContext, use, type ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useTheme } from '@/core/theme/theme';

import { readable } from '../look/ink';
import { Text } from '../look/text';
import { useTones } from '../look/tones';

export interface ButtonProps {
  title: string;
  onPress?: () => void;
  variant?: 'primary' | 'secondary' | 'danger' | 'ghost';
  size?: 'sm' | 'md' | 'lg';
  /** A spinner replaces the title, and presses do nothing. */
  loading?: boolean;
  /** The same, but the title stays and the spinner replaces the icon. */
  busy?: boolean;
  disabled?: boolean;
  /** As wide as the place it stands in. */
  block?: boolean;
  icon?: ReactNode;
  /** The colour of a feature, in place of the brand's. */
  accent?: string;
  style?: StyleProp<ViewStyle>;
}

const HEIGHTS = { sm: 36, md: 44, lg: 52 };
const TEXT_SIZES = { sm: 13, md: 15, lg: 17 };
const TOUCH_MARGIN = 4;

/** What the buttons inside are for, where a page has many of one title. Only a screen reader is told. */
export const About = createContext('');

export function useNameOf(title: string) {
  const about = use(About);
  return about ? `${title}: ${about}` : title;
}

export function Button({
  title,
  onPress,
  variant = 'primary',
  size = 'md',
  loading = false,
  busy = false,
  disabled = false,
  block = false,
  icon,
  accent,
  style,
}: ButtonProps) {
  const name = useNameOf(title);
  const { theme } = useTheme();
  const { colors, palette } = theme;
  const { fill, tint } = useTones(accent);
  const fills = {
    primary: fill,
    secondary: colors.surface,
    danger: readable(colors.danger, palette.white),
    ghost: 'transparent',
  };
  const inks = {
    primary: colors.primaryText,
    secondary: colors.text,
    danger: palette.white,
    ghost: tint,
  };
  const idle = disabled || loading || busy;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={name}
      aria-busy={loading || busy}
      disabled={idle}
      onPress={onPress}
      hitSlop={size === 'sm' ? TOUCH_MARGIN : undefined}
      style={({ pressed }) => [
        styles.button,
        { minHeight: HEIGHTS[size], backgroundColor: fills[variant] },
        variant === 'secondary' && { borderWidth: 1, borderColor: colors.border },
        block && styles.block,
        pressed && styles.pressed,
        idle && styles.idle,
        style,
      ]}
    >
      {/* A browser knows no hit slop: there this reaches beyond the small button. */}
      {size === 'sm' && <View style={styles.reach} />}
      {loading || busy ? <ActivityIndicator aria-hidden size="small" color={inks[variant]} /> : icon}
      {loading ? null : (
        <Text weight="semibold" color={inks[variant]} style={[styles.title, { fontSize: TEXT_SIZES[size] }]}>
          {title}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 10,
    paddingHorizontal: 16,
    paddingVertical: 6,
  },
  block: { alignSelf: 'stretch' },
  pressed: { opacity: 0.75 },
  idle: { opacity: 0.5 },
  reach: { position: 'absolute', left: 0, right: 0, top: -TOUCH_MARGIN, bottom: -TOUCH_MARGIN },
  title: { textAlign: 'center', flexShrink: 1 },
});
