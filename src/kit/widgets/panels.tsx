import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { Icon, type GlyphName } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';

import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface CardProps {
  children?: ReactNode;
  title?: string;
  subtitle?: string;
  padding?: number;
  style?: StyleProp<ViewStyle>;
}

/** A raised panel. In long lists use rows instead: shadows are slow on cheap phones. */
export function Card({ children, title, subtitle, padding = 16, style }: CardProps) {
  const { theme } = useTheme();
  return (
    <View style={[styles.card, theme.shadows.md, { padding, backgroundColor: theme.colors.surface }, style]}>
      {title ? (
        <View style={styles.header}>
          <Text accessibilityRole="header" variant="title" weight="semibold" color={theme.colors.text}>
            {title}
          </Text>
          {subtitle ? (
            <Text variant="small" color={theme.colors.textSecondary}>
              {subtitle}
            </Text>
          ) : null}
        </View>
      ) : null}
      {children}
    </View>
  );
}

interface EmptyStateProps {
  /** Name of a glyph. */
  icon?: GlyphName;
  title: string;
  message?: string;
}

export function EmptyState({ icon = 'detect', title, message }: EmptyStateProps) {
  const { colors } = useTones();
  return (
    <View style={styles.empty}>
      <Icon name={icon} size={48} color={colors.textTertiary} />
      <Text variant="title" weight="semibold" tone="quiet" style={styles.emptyTitle}>
        {title}
      </Text>
      {message ? (
        <Text tone="quiet" style={styles.emptyMessage}>
          {message}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: 14 },
  header: { marginBottom: 12, gap: 2 },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32, gap: 8 },
  emptyTitle: { textAlign: 'center' },
  emptyMessage: { textAlign: 'center' },
});
