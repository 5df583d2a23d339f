import type { ReactNode } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';

import { useInView } from '@/core/navigation/in_view';
import { UI_GLYPHS } from '@/kit';
import { useInsets } from '@/kit/frame/insets';

import { CAMERA_COLORS } from '../kit';
import { RoundButton } from './overlays';

interface FullScreenControlsProps {
  onBack: () => void;
  /** In the upper right corner. */
  badge?: ReactNode;
  /** They place themselves, absolutely, in the room below the back button; it is clear of notches and system bars. */
  children?: ReactNode;
}

/**
 * What lies over a picture that has the whole window. By itself it serves a screen that keeps its player in place and
 * hides the rest: a player that moves to another parent begins anew.
 */
export function FullScreenControls({ onBack, badge, children }: FullScreenControlsProps) {
  const { top, bottom, left, right } = useInsets();
  return (
    <View style={[styles.controls, { top, bottom, left, right }]}>
      {useInView() && <StatusBar hidden animated showHideTransition="fade" />}
      <View style={styles.top}>
        <RoundButton glyph={UI_GLYPHS.back} label="Back" onPress={onBack} />
        {badge}
      </View>
      <View style={styles.room}>{children}</View>
    </View>
  );
}

/** The black frame of a phone that lies on its side. The picture is to fill it. */
export function FullScreen({ picture, ...controls }: FullScreenControlsProps & { picture: ReactNode }) {
  return (
    <View style={styles.frame}>
      {picture}
      <FullScreenControls {...controls} />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, backgroundColor: CAMERA_COLORS.stage },
  controls: { position: 'absolute', padding: 12, gap: 8, pointerEvents: 'box-none' },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', pointerEvents: 'box-none' },
  room: { flex: 1, pointerEvents: 'box-none' },
});
