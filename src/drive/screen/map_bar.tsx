/*
 * Draws the row over the map that switches the map type and turns the four helpers on and off. It
 * keeps no state: each button reads its helper's state from the shared helpers object and asks
 * that same object to toggle it. A changed state comes back through the props and colours the
 * button's face.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { MapTypeSwitch, Text, TONES } from '@/kit';
import type { MapType } from '@/platform/map/types';

import type { Helper, Helpers } from './use_helpers';

interface MapBarProps {
  mapType: MapType;
  onMapType: (type: MapType) => void;
  helpers: Helpers;
}

/** What lies over the top of the map: how it is drawn, and what the phone's cameras do. */
export function MapBar({ mapType, onMapType, helpers }: MapBarProps) {
  return (
    <View style={styles.bar}>
      <MapTypeSwitch mapType={mapType} onChange={onMapType} />
      <View style={styles.helpers}>
        <HelperButton helper="camera" label="Camera" icon="camera" color={TONES.red} helpers={helpers} />
        <HelperButton helper="detector" label="Object detection" color={TONES.green} helpers={helpers} />
        <HelperButton helper="fatigue" label="Fatigue detection" icon="user" color={TONES.red} helpers={helpers} />
        <HelperButton helper="blackBox" label="Black box" icon="record" color={TONES.violet} helpers={helpers} />
      </View>
    </View>
  );
}

/**
 * The helper's key serves twice, to look up the state and to say what is to be toggled, so a
 * button can't show one helper and switch another.
 */
interface HelperButtonProps {
  helper: Helper;
  /**
   * Never drawn, only translated for the screen reader, since the button shows just a glyph.
   */
  label: TextKey;
  /** Without one it reads "AI". */
  icon?: GlyphName;
  /** While it is on. */
  color: string;
  helpers: Helpers;
}

function HelperButton({ helper, label, icon, color, helpers }: HelperButtonProps) {
  const t = useT();
  // Turning on first waits for the camera permission, so the face keeps its dark look until that
  // is granted, and for good if it is refused.
  const isOn = helpers.isOn[helper];
  return (
    <Pressable
      accessibilityRole="switch"
      accessibilityLabel={t(label)}
      aria-checked={isOn}
      onPress={() => helpers.toggle(helper)}
      style={styles.button}
    >
      <View style={[styles.face, isOn && { backgroundColor: color }]}>
        {icon ? (
          <Icon name={icon} size={17} color={TONES.white} />
        ) : (
          <Text allowFontScaling={false} variant="small" weight="heavy" tone="white">
            AI
          </Text>
        )}
      </View>
    </Pressable>
  );
}

/**
 * The padding belongs to the 40 by 44 that can be touched: 4 on each side leaves a face of 32 by
 * 36.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 5, pointerEvents: 'box-none' },
  helpers: { flexDirection: 'row', borderRadius: 10, backgroundColor: '#000000b3' },
  button: { width: 40, height: 44, padding: 4 },
  face: { flex: 1, alignItems: 'center', justifyContent: 'center', borderRadius: 7 },
});
