import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { CardButton, Panel } from '@/kit';

interface CardProps {
  /** Colours its border and its left edge. */
  accent?: string;
  /** Makes the whole card a button. */
  onPress?: () => void;
  /** Of a card that unfolds. */
  expanded?: boolean;
  /** Below what is pressed. */
  foot?: ReactNode;
  children: ReactNode;
}

/** A panel of the guard's screens. */
export const Card = ({ accent, foot, children, ...button }: CardProps) => (
  <Panel style={accent ? { borderColor: `${accent}55` } : undefined}>
    {accent ? <View style={[styles.edge, { backgroundColor: accent }]} /> : null}
    <CardButton {...button}>
      <View style={styles.content}>{children}</View>
    </CardButton>
    {foot ? <View style={styles.foot}>{foot}</View> : null}
  </Panel>
);

const styles = StyleSheet.create({
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
  content: { padding: 4, gap: 8 },
  foot: { padding: 16, paddingTop: 0, gap: 16 },
});
