/*
 * Draws what the detector found as small dark panels over the map: the objects, a line of status,
 * a speed limit and a traffic light. Nothing here keeps state or time; DetectorOverlay chooses
 * which badges to show and takes them away again. The objects' panel and the status line stand in
 * for each other, depending on whether anything that matters was seen.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/theme/icon';
import { Text, TONES } from '@/kit';

import { SpeedLimitSign } from '../signs/sign_icons';
import { bestOfClasses } from './detector_message';
import { DRIVE_CLASSES, type DriveDetection } from './drive_classes';

/** Readable over any map. */
const GROUND = '#000000b3';

interface ObjectsPanelProps {
  /** Only classes that matter. */
  seen: readonly DriveDetection[];
  fps: number;
}

/**
 * Counts classes, not single objects: cars at 0.7 and 0.8 with a person at 0.65 give "2 objets",
 * and the car shows 80%.
 */
export function ObjectsPanel({ seen, fps }: ObjectsPanelProps) {
  // One entry for each class, which is what lets the class name serve as the key below.
  const objects = bestOfClasses(seen);
  return (
    <View style={styles.panel}>
      <View style={styles.line}>
        <View style={styles.count}>
          <SmallText weight="bold">{objects.length}</SmallText>
        </View>
        <SmallText>{`objet${objects.length > 1 ? 's' : ''} · ${fps}fps`}</SmallText>
      </View>
      <View style={styles.objects}>
        {objects.map(({ class: name, score }) => {
          // Relies on seen being filtered beforehand: a class without an entry would throw here.
          // The color must be six-digit hex, as two more digits are appended for a faint
          // background, 0x25 of 0xff or about 15% opaque.
          const { icon, color, label } = DRIVE_CLASSES[name]!;
          return (
            <View key={name} style={[styles.object, { borderColor: color, backgroundColor: `${color}25` }]}>
              <Icon name={icon} size={28} color={color} />
              <View>
                <SmallText weight="bold">{label}</SmallText>
                <SmallText>{`${Math.round(score * 100)}%`}</SmallText>
              </View>
            </View>
          );
        })}
      </View>
    </View>
  );
}

/**
 * Takes the place of the objects' panel while no object is seen.
 */
export function StatusBadge({ text }: { text: string }) {
  return (
    <View style={styles.panel}>
      <SmallText color="#93c5fd">{text}</SmallText>
    </View>
  );
}

/** A limit that was read from a sign. */
export function SignBadge({ limit }: { limit: number }) {
  return (
    <View style={[styles.panel, styles.sign]}>
      <SpeedLimitSign speed={limit} size={56} />
      <SmallText weight="bold" color={TONES.green}>
        AI
      </SmallText>
    </View>
  );
}

/**
 * The order of the keys is the order of the lamps from top to bottom, and the keys are the words
 * the detector page sends.
 */
const LAMPS = { red: TONES.red, orange: TONES.amber, green: TONES.green };

/**
 * Lights the lamp whose name matches and leaves the others grey; an unknown word leaves all three
 * grey.
 */
export function LightBadge({ light }: { light: string }) {
  return (
    <View style={styles.light}>
      {Object.entries(LAMPS).map(([name, color]) => (
        <View key={name} style={[styles.lamp, { backgroundColor: name === light ? color : '#333' }]} />
      ))}
    </View>
  );
}

interface SmallTextProps {
  weight?: 'bold';
  color?: string;
  children: ReactNode;
}

/**
 * White unless a color is given; the weight and the children pass straight on to Text.
 */
const SmallText = ({ color = TONES.white, ...text }: SmallTextProps) => (
  <Text variant="caption" color={color} {...text} />
);

const styles = StyleSheet.create({
  panel: { gap: 6, padding: 6, borderRadius: 10, backgroundColor: GROUND },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  count: { minWidth: 20, alignItems: 'center', borderRadius: 10, backgroundColor: TONES.red },
  objects: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  object: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 3,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 8,
  },
  sign: { alignItems: 'center', gap: 2 },
  light: { gap: 5, padding: 6, borderRadius: 16, backgroundColor: GROUND },
  lamp: { width: 20, height: 20, borderRadius: 10 },
});
