/*
 * Builds the camera's controls once as data and draws them in two ways: a labelled bar under the
 * picture and a column of round buttons over a full-window one. The shared list covers photo, clip
 * and sound, and its faces, labels and disabled flags follow from the running captures and the
 * mute state. The bar appends a microphone and a map switch, which the column does not offer.
 * Nothing is kept here: each press calls back to the owner of the state, whose next render brings
 * the new look.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';

import { RoundButton } from '../frame/overlays';
import { CAMERA_COLORS } from '../kit';
import type { Captures } from './captures';

interface ControlsProps {
  captures: Captures;
  muted: boolean;
  onToggleSound: () => void;
}

/**
 * One button as data, independent of the layout that draws it. The face is a finished element, so
 * a spinner or a plain shape can stand where others have an icon.
 */
interface Control {
  label: TextKey;
  face: ReactNode;
  onPress: () => void;
  disabled?: boolean;
  /** Of ring and label, while it is at work. */
  color?: string;
  /**
   * Fill behind the face, used by both layouts. It is set only while a clip is running, when the
   * white square stands on red.
   */
  ground?: string;
}

/**
 * A missing colour, or an explicit `undefined` as the map button passes when its map is hidden,
 * gives white.
 */
const glyph = (name: GlyphName, color: string = TONES.white) => <Icon name={name} size={19} color={color} />;

/** What both layouts offer. */
function cameraControls({ captures, muted, onToggleSound }: ControlsProps): Control[] {
  const { isCapturing, isRecording, handleCapture, handleRecord } = captures;
  const { running } = CAMERA_COLORS;
  // The list has three entries in a fixed order whatever the state, so the callers can use the
  // position as key: the clip button stays the same component when its label turns from "Video
  // 10s" to "Recording…". Spreading `false` adds nothing, which leaves an idle clip button without
  // `disabled` and colours.
  return [
    {
      label: 'Photo',
      face: isCapturing ? <ActivityIndicator aria-hidden color={TONES.white} /> : glyph('camera'),
      onPress: handleCapture,
      disabled: isCapturing,
    },
    {
      label: isRecording ? 'Recording…' : 'Video 10s',
      face: <View style={isRecording ? styles.square : styles.dot} />,
      onPress: handleRecord,
      ...(isRecording && { disabled: true, color: TONES.red, ground: TONES.red }),
    },
    muted
      ? { label: 'Sound off', face: glyph('volume-mute2'), onPress: onToggleSound }
      : { label: 'Sound on', face: glyph('volume-high', running), onPress: onToggleSound, color: running },
  ];
}

export function ControlsBar(props: ControlsProps & { showsMap: boolean; onToggleMap: () => void }) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  const { accent } = CAMERA_COLORS;
  // The microphone only opens this notice; no sound is sent to the unit.
  const intercom = () =>
    Alert.alert(
      t('Intercom'),
      t('Intercom feature coming soon.\nWill let you talk to the driver via the unit speaker.'),
    );
  // Positions 0 to 2 come from the shared list, 3 is the microphone and 4 the map. `expanded` is
  // set for the map alone, so the other buttons do not announce themselves as something that
  // opens. An undefined colour means a white ring and the text's default colour.
  const controls: (Control & { expanded?: boolean })[] = [
    ...cameraControls(props),
    { label: 'Microphone', face: glyph('microphone', colors.textTertiary), onPress: intercom, color: quiet },
    {
      label: 'Map',
      face: glyph('trips_maps', props.showsMap ? accent : undefined),
      onPress: props.onToggleMap,
      color: props.showsMap ? accent : undefined,
      expanded: props.showsMap,
    },
  ];
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface }]}>
      {controls.map(({ label, face, onPress, disabled, color, ground, expanded }, position) => (
        <Pressable
          key={position}
          role="button"
          accessibilityLabel={t(label)}
          aria-expanded={expanded}
          disabled={disabled}
          onPress={onPress}
          style={({ pressed }) => [styles.control, pressed && styles.pressed]}
        >
          <View style={[styles.ring, { borderColor: color ?? TONES.white, backgroundColor: ground }]}>{face}</View>
          <Text maxFontSizeMultiplier={1.2} variant="tiny" color={color && ink(color)} style={styles.label}>
            {t(label)}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

/** Over a picture that has the whole window. */
export function ControlsColumn(props: ControlsProps) {
  // `color` is not handed on here, as these buttons get no coloured ring or label: sound that is
  // on shows by its glyph, and a running clip by its ground.
  return (
    <View style={styles.column}>
      {cameraControls(props).map(({ label, face, onPress, disabled, ground }, position) => (
        <RoundButton key={position} label={label} size={48} ground={ground} disabled={disabled} onPress={onPress}>
          {face}
        </RoundButton>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row' },
  control: { flex: 1, minWidth: 0, alignItems: 'center', gap: 4, paddingVertical: 10 },
  pressed: { opacity: 0.6 },
  ring: { width: 44, height: 44, borderRadius: 22, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
  label: { textAlign: 'center' },
  dot: { width: 18, height: 18, borderRadius: 9, backgroundColor: TONES.red },
  square: { width: 14, height: 14, borderRadius: 2, backgroundColor: TONES.white },
  column: { position: 'absolute', right: 0, top: 0, bottom: 0, justifyContent: 'center', gap: 14 },
});
