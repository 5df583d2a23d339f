import { StyleSheet, View } from 'react-native';

import { useStore } from '@/core/state/store';
import { TONES } from '@/core/theme/tones';
import { Text } from '@/kit/look/text';

import type { MapCamera } from './map_camera';
import { altitudeText, CLUSTER_ZOOM } from './readout';

const FULL_BAR = 20;

/** How far the map is zoomed in, and whether vehicles are grouped there. */
export function ZoomReadout({ camera }: { camera: MapCamera }) {
  const { zoom, altitude } = useStore(camera.readout);
  const part = Math.min(1, zoom / FULL_BAR);
  return (
    <View style={styles.card}>
      <Text
        maxFontSizeMultiplier={1.2}
        variant="note"
        weight="bold"
        tone="white"
        style={styles.figures}
      >{`Z ${zoom}  •  ${altitudeText(altitude)}`}</Text>
      <View style={styles.scale}>
        <View style={styles.bar}>
          <View
            style={[
              styles.filled,
              { width: `${part * 100}%`, backgroundColor: zoom <= CLUSTER_ZOOM ? TONES.red : TONES.green },
            ]}
          />
        </View>
        <Text maxFontSizeMultiplier={1.2} variant="micro" style={styles.hint}>
          ≤12 cluster
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: 3,
    paddingHorizontal: 9,
    paddingVertical: 5,
    borderRadius: 9,
    backgroundColor: '#000000cc',
    pointerEvents: 'none',
  },
  figures: { lineHeight: 14, fontVariant: ['tabular-nums'] },
  scale: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  bar: { width: 56, height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: '#ffffff40' },
  filled: { height: 4, borderRadius: 2 },
  hint: { color: '#ffffffb0', lineHeight: 12 },
});
