import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { navigationRef } from '@/core/navigation/navigation';

import { IconButton } from '../buttons/icon_button';
import { UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { centred } from './width';
import { useInsets } from './window_insets';

/** Of every header, the navigator's too, below the system's bar. */
const HEADER_HEIGHT = 52;

export interface ScreenHeaderProps {
  /** A text, or something with a look of its own, such as a vehicle's name. */
  title: ReactNode;
  subtitle?: ReactNode;
  /** A short way for a finger; a button of the header does the same, for those who do not see. */
  onTitlePress?: () => void;
  /** A glyph or a mark of state before the title. */
  sign?: ReactNode;
  /** Titles stand in the middle, unless they follow a sign or there is no way back. */
  align?: 'center' | 'start';
  /** At the right: a number, 0 too, or "3/12" where only some show. */
  count?: number | string;
  /** In place of going back; null for a page that has none before it. */
  onBack?: (() => void) | null;
  /** As wide as the window, like the map below it. */
  wide?: boolean;
  /** Action buttons at the far right. */
  children?: ReactNode;
}

export function ScreenHeader({
  sign,
  align,
  count,
  onTitlePress,
  onBack = goBack,
  wide,
  children,
  ...titles
}: ScreenHeaderProps) {
  const { colors } = useTones();
  const { top, left, right } = useInsets();
  const inMiddle = align ? align === 'center' : !sign && onBack !== null;
  return (
    <View
      style={[
        styles.header,
        { paddingTop: top, paddingLeft: left, paddingRight: right },
        { backgroundColor: colors.surface, borderBottomColor: colors.divider },
      ]}
    >
      <View style={[styles.row, !wide && centred]}>
        {onBack ? <IconButton glyph={UI_GLYPHS.back} label="Back" onPress={onBack} /> : <View style={styles.edge} />}
        {sign ? <View style={styles.sign}>{sign}</View> : null}
        {onTitlePress ? (
          <Pressable focusable={false} accessible={false} onPress={onTitlePress} style={styles.titlePress}>
            <Titles {...titles} inMiddle={inMiddle} />
          </Pressable>
        ) : (
          <Titles {...titles} inMiddle={inMiddle} />
        )}
        {count === undefined ? null : (
          <Text variant="small" weight="bold" tone="quiet" style={styles.count}>
            {count}
          </Text>
        )}
        {children ?? (inMiddle && count === undefined ? <View style={styles.balance} /> : null)}
      </View>
    </View>
  );
}

function Titles({ title, subtitle, inMiddle }: Pick<ScreenHeaderProps, 'title' | 'subtitle'> & { inMiddle: boolean }) {
  const aligned = inMiddle && styles.middleText;
  return (
    <View style={styles.titles}>
      {typeof title === 'string' ? (
        <Text accessibilityRole="header" numberOfLines={1} variant="title" weight="bold" style={aligned}>
          {title}
        </Text>
      ) : (
        <View accessible accessibilityRole="header" style={[styles.ownTitle, inMiddle && styles.middle]}>
          {title}
        </View>
      )}
      {typeof subtitle !== 'string' ? (
        subtitle
      ) : subtitle ? (
        <Text numberOfLines={1} variant="note" tone="quiet" style={aligned}>
          {subtitle}
        </Text>
      ) : null}
    </View>
  );
}

function goBack() {
  if (navigationRef.isReady() && navigationRef.canGoBack()) navigationRef.goBack();
}

const styles = StyleSheet.create({
  header: { borderBottomWidth: StyleSheet.hairlineWidth },
  row: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 4 },
  edge: { width: 8 },
  sign: { marginRight: 6, marginVertical: 8 },
  titlePress: { flex: 1, flexDirection: 'row', minWidth: 0 },
  titles: { flex: 1, minWidth: 0, minHeight: HEADER_HEIGHT, justifyContent: 'center', padding: 4 },
  ownTitle: { flexDirection: 'row' },
  middle: { justifyContent: 'center' },
  middleText: { textAlign: 'center' },
  count: { minWidth: 36, textAlign: 'center' },
  balance: { width: 44 },
});
