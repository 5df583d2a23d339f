import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';

/** Distances that the map's controls share, so that they line up. */
export const EDGE = 10;
export const TOUCH = 44;

/** What lies over the map: it must stand out from streets and photographs alike. */
export function Floating({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const { theme } = useTheme();
  return (
    <View
      style={[
        styles.card,
        { backgroundColor: theme.colors.surface, borderColor: theme.dark ? theme.colors.border : '#0000001a' },
        style,
      ]}
    >
      {children}
    </View>
  );
}

interface MapButtonProps {
  icon: GlyphName;
  /** What it does: an English text. */
  label: TextKey;
  onPress: () => void;
  onLongPress?: () => void;
  /** Filled while what it switches is on. */
  active?: boolean;
  accent?: string;
  /** Inside a card of its own, which brings the background. */
  plain?: boolean;
}

export function MapButton({ icon, label, onPress, onLongPress, active, accent, plain }: MapButtonProps) {
  const t = useT();
  const { theme } = useTheme();
  const fill = accent ?? theme.palette.primary[600];
  const button = (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(label)}
      aria-expanded={active}
      onPress={onPress}
      onLongPress={onLongPress}
      delayLongPress={600}
      style={({ pressed }) => [styles.button, active && { backgroundColor: fill }, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={active ? TONES.white : theme.colors.text} />
    </Pressable>
  );
  return plain ? button : <Floating style={styles.frame}>{button}</Floating>;
}

const styles = StyleSheet.create({
  card: { borderRadius: 13, borderWidth: StyleSheet.hairlineWidth, boxShadow: '0 2px 8px #00000033' },
  frame: { overflow: 'hidden' },
  button: { width: TOUCH, height: TOUCH, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
});
