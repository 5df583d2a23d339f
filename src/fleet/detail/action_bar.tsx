/*
 * Builds the row of buttons at the foot of a vehicle's page. The bar picks icon, label, color and
 * target for each button, and Action draws them all alike. Targets receive the vehicle's index,
 * with the tag or the camera's parameters where they are passed along, and the Camera button
 * exists only for a vehicle whose cam is exactly 1.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';

import type { VehicleRecord } from '../api/vehicles';
import { FEATURE_COLORS } from '../shared/colors';
import { cameraParams } from '../shared/readings';

/** Where one goes on from a vehicle. */
export function ActionBar({ vindex, vehicle }: { vindex: number; vehicle: VehicleRecord }) {
  const { colors } = useTones();
  // Added to the bar's own style at render, as the inset is known only then; it keeps the buttons
  // above the bottom edge of the screen.
  const paddingBottom = useBottomInset();
  const { tag } = vehicle;
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderTopColor: colors.border, paddingBottom }]}>
      <Action
        icon="travel_plan"
        label="Trace"
        color={FEATURE_COLORS.trips}
        onPress={() => navigate('TracePlayback', { vindex, tag })}
      />
      <Action
        icon="flash"
        label="Commands"
        color={TONES.blue}
        onPress={() => navigate('VehicleCommands', { vindex, tag })}
      />
      {vehicle.cam === 1 && (
        <Action
          icon="camera"
          label="Camera"
          color={FEATURE_COLORS.camera}
          onPress={() => navigate('VehicleCamera', { ...cameraParams(vehicle), vindex })}
        />
      )}
      <Action icon="mreport" label="Reports" color="#307dc9" />
      <Action icon="cog" label="Edit" color={colors.primary} onPress={() => navigate('VehicleEdit', { vindex })} />
    </View>
  );
}

/**
 * The label is a translation key, not finished text: Action translates it for both the screen
 * reader and the visible word.
 */
interface ActionProps {
  icon: GlyphName;
  label: TextKey;
  color: string;
  /** Without one the button is shown as not available. */
  onPress?: () => void;
}

/**
 * The handler alone decides whether the button works: without it the press is disabled and the
 * button is dimmed to 0.35. The label stays on one line and grows by 10% at most with the system's
 * font size, since up to five buttons share the width.
 */
export function Action({ icon, label, color, onPress }: ActionProps) {
  const t = useT();
  const { ink } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(label)}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [styles.action, !onPress && styles.disabled, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={ink(color)} />
      <Text numberOfLines={1} maxFontSizeMultiplier={1.1} variant="note" weight="semibold">
        {t(label)}
      </Text>
    </Pressable>
  );
}

/**
 * Growing without a flex of 1 starts each button from the width of its content; a flex of 1 would
 * make them all equal and cut long words sooner. At the minimum of 44, five buttons and the
 * padding need 228 points.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderTopWidth: StyleSheet.hairlineWidth, paddingHorizontal: 4 },
  // Each as wide as its word needs.
  action: {
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 44,
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
  },
  disabled: { opacity: 0.35 },
  pressed: { opacity: 0.6 },
});
