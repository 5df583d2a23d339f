/*
 * Draws the row of buttons at the foot of the vehicle sheet. The bar decides which buttons there
 * are and passes the vehicle on to the parent's callbacks; one private button component gives them
 * all their look and their disabled state. The camera button depends on the record, so the row can
 * change when the vehicle does.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';

import type { VehicleRecord } from '../../api/vehicles';
import { FEATURE_COLORS } from '../../shared/colors';

/**
 * Gets the record that is on display at the time of the press.
 */
type Action = (vehicle: VehicleRecord) => void;

/**
 * A callback that is left out makes the press do nothing, through the optional call.
 */
interface ActionBarProps {
  vehicle: VehicleRecord;
  onFollow?: Action;
  onTrace?: Action;
  onCamera?: Action;
  onDetail?: Action;
}

/**
 * The camera button is there only when cam is exactly 1. Its label includes the channels if chn is
 * set: 4 gives "Camera 4CH", while 0 or no value gives just "Camera".
 */
export function ActionBar({ vehicle, onFollow, onTrace, onCamera, onDetail }: ActionBarProps) {
  const t = useT();
  const { colors } = useTones();
  return (
    <View style={[styles.bar, { borderTopColor: colors.divider }]}>
      <ActionButton icon="travel_plan" label={t('Trace')} onPress={() => onTrace?.(vehicle)} />
      <ActionButton icon="carclock" label={t('Follow')} onPress={() => onFollow?.(vehicle)} />
      {vehicle.cam === 1 && (
        <ActionButton
          icon="camera"
          label={vehicle.chn ? `${t('Camera')} ${vehicle.chn}CH` : t('Camera')}
          accent={FEATURE_COLORS.camera}
          onPress={() => onCamera?.(vehicle)}
        />
      )}
      <ActionButton icon="text-document" label={t('Reports')} />
      <ActionButton icon="info2" label={t('Details')} isPrimary onPress={() => onDetail?.(vehicle)} />
    </View>
  );
}

interface ActionButtonProps {
  icon: GlyphName;
  label: string;
  accent?: string;
  isPrimary?: boolean;
  /** Without one the button is shown as not available. */
  onPress?: () => void;
}

function ActionButton({ icon, label, accent, isPrimary, onPress }: ActionButtonProps) {
  const { colors, fill, ink } = useTones();
  // The order matters: a primary button is white even if it has an accent, because it stands on
  // the fill colour. Otherwise the accent goes through ink, and without one the normal text colour
  // is used.
  const color = isPrimary ? TONES.white : accent ? ink(accent) : colors.text;
  return (
    <Pressable
      accessibilityRole="button"
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        isPrimary && { backgroundColor: fill },
        !onPress && styles.disabled,
        pressed && styles.pressed,
      ]}
    >
      <Icon name={icon} size={16} color={color} />
      <Text numberOfLines={1} maxFontSizeMultiplier={1.1} variant="note" weight="semibold" color={color}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * Buttons grow and shrink from the width of their labels, but not below 44. Five of them need at
 * least 5 × 44, plus four gaps of 2 and twice the padding of 4, which is 236. Check this sum
 * against the narrowest sheet before adding a button.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: 2, padding: 4, borderTopWidth: StyleSheet.hairlineWidth },
  button: {
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 44,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    paddingHorizontal: 3,
    borderRadius: 10,
  },
  disabled: { opacity: 0.35 },
  pressed: { opacity: 0.6 },
});
