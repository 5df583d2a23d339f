import { HeaderHeightContext } from '@react-navigation/elements';
import { use, type ReactNode } from 'react';
import {
  KeyboardAvoidingView,
  RefreshControl,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { PageMargin } from '@/core/theme/page_margin';

import { IconButton } from '../buttons/icon_button';
import { UI_GLYPHS } from '../look/glyphs';
import { useTones } from '../look/tones';
import { aroundHold, Hold } from './hold';
import { useBottomInset, useInsets } from './insets';
import { ScreenHeader, type ScreenHeaderProps } from './screen_header';
import { centred, PAGE_WIDTH, useScrollReach } from './width';

interface ScreenProps extends Partial<ScreenHeaderProps> {
  /** False for a page that scrolls itself, such as one with a List or a map. */
  scroll?: boolean;
  onRefresh?: () => void;
  refreshing?: boolean;
  /** The page neither scrolls nor refreshes: a finger holds something in it, and would be taken away from that. */
  still?: boolean;
  /** What the page holds is being saved: until that has ended nothing in it can be changed, and so be lost. */
  held?: boolean;
  /** Stays between the header and a page that scrolls: a TabBar, a StatBand. */
  bar?: ReactNode;
  /** When it changes, such as with the tab, the page begins anew at its top. */
  page?: string;
  /** Stays below the page, above the keyboard: a SaveBar. */
  footer?: ReactNode;
  /** Action buttons of the header. */
  actions?: ReactNode;
  /** Of the page's content. */
  style?: StyleProp<ViewStyle>;
}

/**
 * The frame of a screen. With a `title` it draws the header, whose button goes back unless `onBack` says otherwise;
 * without one the navigator's own header stands above. In a wide window all of it stands in one column in the middle,
 * unless it is `wide`.
 */
export function Screen({
  title,
  actions,
  scroll = true,
  onRefresh,
  refreshing = false,
  still = false,
  held = false,
  bar,
  page,
  footer,
  style,
  children,
  ...header
}: ScreenProps) {
  const { colors } = useTones();
  const { left, right } = useInsets();
  const room = useWindowDimensions().width - left - right;
  const margin = header.wide ? 0 : Math.max(0, (room - PAGE_WIDTH) / 2);
  // The navigator's own header pushes the page down, which the room for the keyboard must know.
  const above = use(HeaderHeightContext) ?? 0;
  return (
    <View style={[styles.fill, { backgroundColor: colors.background }]}>
      {title === undefined ? null : (
        <ScreenHeader title={title} {...header}>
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
      <KeyboardAvoidingView
        behavior="padding"
        keyboardVerticalOffset={above}
        style={[styles.fill, { paddingLeft: left, paddingRight: right }]}
      >
        <View style={[styles.fill, !header.wide && centred]}>
          <PageMargin value={margin}>
            {bar}
            {scroll ? (
              <Scrolled key={page} {...{ onRefresh, refreshing, still, held, style }} isLast={!footer}>
                {children}
              </Scrolled>
            ) : (
              <View key={page} style={[styles.fill, style]} {...aroundHold(held)}>
                {children}
                {held && <Hold />}
              </View>
            )}
            {footer}
          </PageMargin>
        </View>
      </KeyboardAvoidingView>
    </View>
  );
}

interface ScrolledProps extends Pick<ScreenProps, 'onRefresh' | 'style' | 'children'> {
  refreshing: boolean;
  still: boolean;
  held: boolean;
  /** Nothing stands between it and the system's bar. */
  isLast: boolean;
}

function Scrolled({ onRefresh, refreshing, still, held, isLast, style, children }: ScrolledProps) {
  const { tint } = useTones();
  const bottom = useBottomInset();
  const reach = useScrollReach();
  return (
    <View style={[styles.fill, reach.outer]} {...aroundHold(held)}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        scrollEnabled={!still}
        contentContainerStyle={[styles.content, reach.content, { paddingBottom: 24 + (isLast ? bottom : 0) }, style]}
        refreshControl={
          onRefresh && <RefreshControl enabled={!still} refreshing={refreshing} onRefresh={onRefresh} colors={[tint]} />
        }
      >
        {children}
        {held && <Hold />}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { flexGrow: 1, padding: 16, gap: 12 },
});
