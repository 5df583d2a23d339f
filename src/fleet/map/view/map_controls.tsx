/*
 * Stacks the zoom, home and map type buttons over the map's right edge. Zoom and home go straight
 * to the camera, while the map type button only reports its press, as the open state belongs to
 * the owner.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useColors } from '@/core/theme/theme';

import { EDGE, Floating, MapButton, TOUCH } from '../panels/floating';
import type { MapCamera } from './map_camera';

interface MapControlsProps {
  camera: MapCamera;
  /** The room that other panels leave. */
  top: number;
  bottom: number;
  typesOpen: boolean;
  onTypes: () => void;
  /** Further buttons, below. */
  children?: ReactNode;
}

/** The buttons at the right edge. Where the height doesn't do for all, the rest stands in a second column. */
export function MapControls({ camera, top, bottom, typesOpen, onTypes, children }: MapControlsProps) {
  const colors = useColors();
  return (
    <View style={[styles.column, { top, bottom }]}>
      <Floating style={styles.zoom}>
        <MapButton plain icon="plus" label="Zoom in" onPress={() => void camera.zoomBy(1)} />
        <View style={[styles.line, { backgroundColor: colors.divider }]} />
        <MapButton plain icon="minus" label="Zoom out" onPress={() => void camera.zoomBy(-1)} />
      </Floating>
      <MapButton icon="polymerizations" label="Home¦starting view of the map" onPress={() => camera.home()} />
      <MapButton icon="layers" label="Map type" active={typesOpen} onPress={onTypes} />
      {children}
    </View>
  );
}

/**
 * `top` and `bottom` give the column its height, without which nothing would wrap. `wrap-reverse`
 * starts at the right edge and puts the second column to its left, for which the width has room.
 * `box-none` lets touches between the buttons reach the map.
 */
const styles = StyleSheet.create({
  column: {
    position: 'absolute',
    right: EDGE,
    width: 2 * TOUCH + 2 * EDGE,
    flexWrap: 'wrap-reverse',
    alignContent: 'flex-start',
    gap: EDGE,
    pointerEvents: 'box-none',
  },
  zoom: { overflow: 'hidden' },
  line: { height: 1, marginHorizontal: 8 },
});
