import { StyleSheet, View, type StyleProp, type TextStyle } from 'react-native';

import { Icon } from '@/core/theme/icon';
import { Text } from '@/kit/look/text';

import { FEATURE_COLORS } from './colors';

const cameraMark = /[\s_-]*cam\s*$/i;

/** Owners mark a vehicle with cameras by ending its name with "CAM". */
export function parseTagCamera(tag?: string | null): { label: string; hasCamera: boolean } {
  if (!tag) return { label: '', hasCamera: false };
  return cameraMark.test(tag)
    ? { label: tag.replace(cameraMark, '').trim(), hasCamera: true }
    : { label: tag, hasCamera: false };
}

/** Where only the label shows: the small camera that stands for the mark. */
export function CameraMark({ tag }: { tag: string }) {
  return parseTagCamera(tag).hasCamera && <Icon name="camera3" size={12} color={FEATURE_COLORS.camera} />;
}

interface VehicleTagProps {
  tag?: string | null;
  style?: StyleProp<TextStyle>;
  /** Wins over the style's colour. */
  color?: string;
  numberOfLines?: number;
  cameraIconSize?: number;
  cameraIconColor?: string;
}

/** A vehicle's name, with a small camera in place of its mark. */
export function VehicleTagComponent({
  tag,
  style,
  color,
  numberOfLines = 1,
  cameraIconSize = 10,
  cameraIconColor = FEATURE_COLORS.camera,
}: VehicleTagProps) {
  const { label, hasCamera } = parseTagCamera(tag);
  // The row takes the share of the parent that the style asks for; the rest is the text's.
  const { flex, flexGrow, ...textStyle } = StyleSheet.flatten(style) ?? {};
  return (
    <View style={[styles.row, flex !== undefined && { flex }, flexGrow !== undefined && { flexGrow }]}>
      <Text numberOfLines={numberOfLines} style={[styles.label, textStyle, color ? { color } : undefined]}>
        {label}
      </Text>
      {hasCamera && <Icon name="camera3" size={cameraIconSize} color={cameraIconColor} style={styles.camera} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  label: { flexShrink: 1 },
  camera: {
    marginLeft: 4,
    textShadowColor: '#00000080',
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 2,
  },
});
