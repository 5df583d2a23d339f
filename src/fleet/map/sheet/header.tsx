/*
 * Draws the top line of the vehicle sheet: names at the left, then the speed limit if there is
 * one, the current speed or standing state, a status dot and the close button. Everything is
 * worked out from the record on each render, so a fresh record from the parent is enough to update
 * it. Pressing the names asks the parent to centre the map on the vehicle.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { IconButton, Text, TEXT_SIZES, UI_GLYPHS, useTones } from '@/kit';

import type { VehicleRecord } from '../../api/vehicles';
import { SpeedLimit } from '../../shared/speed_limit';
import { statusColor, statusWord } from '../../shared/vehicle_status';
import { VehicleTagComponent } from '../../shared/vehicle_tag';

interface SheetHeaderProps {
  vehicle: VehicleRecord;
  onCenter?: (vehicle: VehicleRecord) => void;
  onClose?: () => void;
}

export function SheetHeader({ vehicle, onCenter, onClose }: SheetHeaderProps) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  // A missing speed counts as standing, and a missing limit as none, so neither needs a further
  // check below.
  const { tag, tag2, typ, spe = 0, maxsp = 0 } = vehicle;
  // Colour for the text, passed through ink; the dot uses the status colour as it is.
  const color = ink(statusColor(vehicle));
  // A speed of 52.4 shows "52" over "km/h"; at 0 a "P" stands over the status word. In the line
  // below the name a missing typ becomes "---", while an empty tag2 is dropped along with its
  // dash.
  return (
    <View style={styles.header}>
      <Pressable
        accessibilityRole="button"
        onPress={() => onCenter?.(vehicle)}
        style={({ pressed }) => [styles.names, pressed && styles.pressed]}
      >
        <VehicleTagComponent tag={tag} style={styles.name} color={colors.text} cameraIconSize={14} />
        <Text numberOfLines={1} variant="note" tone="quiet">
          {[typ || '---', tag2].filter(Boolean).join(' — ')}
        </Text>
      </Pressable>
      {maxsp > 0 && <SpeedLimit limit={maxsp} size={30} />}
      <View style={styles.speed}>
        <Text maxFontSizeMultiplier={1.2} variant="figure" weight="bold" color={color} style={styles.figure}>
          {spe > 0 ? spe.toFixed(0) : 'P'}
        </Text>
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={1.2}
          variant="tiny"
          weight="semibold"
          color={color}
          style={styles.unit}
        >
          {spe > 0 ? 'km/h' : t(statusWord(vehicle))}
        </Text>
      </View>
      <View style={[styles.dot, { backgroundColor: statusColor(vehicle) }]} />
      <IconButton glyph={UI_GLYPHS.close} size={14} color={quiet} label="Close" onPress={onClose} />
    </View>
  );
}

/**
 * The names take the free width and can shrink to nothing, so a long one does not push speed or
 * close button out. Equal digit widths keep the figure steady while the speed changes. The line
 * heights of 25 and 13 add up to 38 and fit the header's minimum of 46.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 46, paddingLeft: 14 },
  names: { flex: 1, minWidth: 0, minHeight: 44, justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  name: { fontSize: TEXT_SIZES.title, fontWeight: 'bold' },
  speed: { alignItems: 'center' },
  figure: { lineHeight: 25, fontVariant: ['tabular-nums'] },
  unit: { lineHeight: 13 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
