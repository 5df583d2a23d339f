import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { fillOf } from '@/fleet/shared/geozone_shape';
import { Text, TONES } from '@/kit';
import { Circle, MapView, Marker, Polygon } from '@/platform/map';
import type { Region } from '@/platform/map/types';

import { centreMoved, cornerMoved, pressedAt, shapeOf, withoutLast, type Drawing } from './drawing';

interface DrawingMapProps {
  start: Region;
  drawing: Drawing;
  color: string;
  onDraw: (change: (last: Drawing) => Drawing) => void;
}

/** The map on which a zone is drawn by presses. */
export function DrawingMap({ start, drawing, color, onDraw }: DrawingMapProps) {
  const t = useT();
  const { dark } = useTheme().theme;
  return (
    <MapView
      initialRegion={start}
      dark={dark}
      showsUserLocation
      accessibilityLabel={t('Map')}
      style={StyleSheet.absoluteFill}
      onPress={(place) => onDraw((last) => pressedAt(last, place))}
      onLongPress={() => onDraw(withoutLast)}
    >
      <Outline drawing={drawing} color={color} />
      {drawing.mode === 'polygon' &&
        drawing.corners.map((corner, index) => (
          <Marker
            key={index}
            coordinate={corner}
            look={`${index} ${color}`}
            onDragEnd={(place) => onDraw((last) => cornerMoved(last, index, place))}
          >
            <Handle color={color}>
              <Text allowFontScaling={false} variant="caption" weight="bold" color={INK}>
                {index + 1}
              </Text>
            </Handle>
          </Marker>
        ))}
      {drawing.mode === 'circle' && drawing.circle && (
        <Marker
          coordinate={drawing.circle.center}
          look={color}
          onDragEnd={(place) => onDraw((last) => centreMoved(last, place))}
        >
          <Handle color={color}>
            <Icon glyph="circle" size={14} color={INK} />
          </Handle>
        </Marker>
      )}
    </MapView>
  );
}

function Outline({ drawing, color }: { drawing: Drawing; color: string }) {
  const shape = shapeOf(drawing);
  const look = { strokeColor: color, strokeWidth: 2, fillColor: fillOf(color) };
  if (!shape) return null;
  return 'center' in shape ? <Circle {...shape} {...look} /> : <Polygon coordinates={shape.coords} {...look} />;
}

/** What a finger drags: larger than the disc that shows. */
function Handle({ color, children }: { color: string; children: ReactNode }) {
  return (
    <View style={styles.reach}>
      <View style={[styles.disc, { borderColor: color }]}>{children}</View>
    </View>
  );
}

/** Discs are white in both themes. */
const INK = '#111827';

const styles = StyleSheet.create({
  reach: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  disc: {
    width: 26,
    height: 26,
    borderWidth: 2.5,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: TONES.white,
  },
});
