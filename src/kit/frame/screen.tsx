import { HeaderHeightContext } from '@react-navigation/elements';
import { use, type ReactNode } from 'react';
import {
  KeyboardAvoidingView,
  RefreshControl,
  ScrollView,
  StyleSheet,
  View,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { navigationRef } from '@/core/navigation/navigation';

import { IconButton } from '../buttons/icon_button';
import { UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { useBottomInset, useInsets } from './insets';

interface ScreenHeaderProps {
  title: string;
  subtitle?: string;
  /** A number at the right; 0 is shown too. */
  count?: number;
  onBack?: () => void;
  /** Action buttons at the far right. */
  children?: ReactNode;
}

export function ScreenHeader({ title, subtitle, count, onBack, children }: ScreenHeaderProps) {
  const { colors } = useTones();
  const { top } = useInsets();
  return (
    <View
      style={[styles.header, { paddingTop: top, backgroundColor: colors.surface, borderBottomColor: colors.divider }]}
    >
      <IconButton glyph={UI_GLYPHS.back} label="Back" onPress={onBack} />
      <View style={styles.titles}>
        <Text accessibilityRole="header" numberOfLines={1} variant="title" weight="bold" style={styles.title}>
          {title}
        </Text>
        {subtitle ? (
          <Text numberOfLines={1} variant="note" tone="quiet" style={styles.subtitle}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      {count === undefined ? null : (
        <Text variant="small" weight="bold" tone="quiet" style={styles.count}>
          {count}
        </Text>
      )}
      {children ?? (count === undefined ? <View style={styles.balance} /> : null)}
    </View>
  );
}

interface ScreenProps extends Partial<ScreenHeaderProps> {
  /** False for a page that scrolls itself, such as one with a List or a map. */
  scroll?: boolean;
  onRefresh?: () => void;
  refreshing?: boolean;
  /** Stays below the page, above the keyboard: a SaveBar. */
  footer?: ReactNode;
  /** Action buttons of the header. */
  actions?: ReactNode;
  /** Of the page's content. */
  style?: StyleProp<ViewStyle>;
}

/**
 * The frame of a screen. With a `title` it draws the header, whose button goes back unless `onBack` says otherwise;
 * without one the navigator's own header stands above.
 */
export function Screen({
  title,
  subtitle,
  count,
  onBack = goBack,
  actions,
  scroll = true,
  onRefresh,
  refreshing = false,
  footer,
  style,
  children,
}: ScreenProps) {
  const { colors, tint } = useTones();
  const bottom = useBottomInset();
  const inset = footer ? 0 : bottom;
  // The navigator's own header pushes the page down, which the room for the keyboard must know.
  const above = use(HeaderHeightContext) ?? 0;
  return (
    <View style={[styles.screen, { backgroundColor: colors.background }]}>
      {title === undefined ? null : (
        <ScreenHeader title={title} subtitle={subtitle} count={count} onBack={onBack}>
          {actions || onRefresh ? (
            <>
              {/* Pulling a page down is not possible everywhere, nor for everybody. */}
              {onRefresh && (
                <IconButton glyph={UI_GLYPHS.refresh} label="Refresh" onPress={onRefresh} disabled={refreshing} />
              )}
              {actions}
            </>
          ) : undefined}
        </ScreenHeader>
      )}
      <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={above} style={styles.body}>
        {scroll ? (
          <ScrollView
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={[styles.content, { paddingBottom: 24 + inset }, style]}
            refreshControl={
              onRefresh && <RefreshControl refreshing={refreshing} onRefresh={onRefresh} colors={[tint]} />
            }
          >
            {children}
          </ScrollView>
        ) : (
          <View style={[styles.body, style]}>{children}</View>
        )}
        {footer}
      </KeyboardAvoidingView>
    </View>
  );
}

function goBack() {
  if (navigationRef.isReady() && navigationRef.canGoBack()) navigationRef.goBack();
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  titles: { flex: 1, minWidth: 0, minHeight: 52, justifyContent: 'center', paddingHorizontal: 4 },
  title: { textAlign: 'center' },
  subtitle: { textAlign: 'center' },
  count: { minWidth: 36, textAlign: 'center' },
  balance: { width: 44 },
  screen: { flex: 1 },
  body: { flex: 1 },
  content: { flexGrow: 1, padding: 16, gap: 12 },
});
