import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { Icon, type Glyph } from '@/core/theme/icon';
import { PickerSheet, Text, TONES, useTones } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';

import type { BulkChange, DriverOption } from '../api/vehicle_settings';
import { speedOption, SPEEDS } from '../parameters/choices';

interface BulkBarProps {
  /** How many vehicles are selected. */
  count: number;
  busy: boolean;
  drivers: Loaded<DriverOption[]>;
  onGroup: () => void;
  /** `said` is the change in words. */
  onChange: (change: BulkChange, said: string) => void;
}

/** What can be done to all selected vehicles at once. */
export function BulkBar({ count, busy, drivers, onGroup, onChange }: BulkBarProps) {
  const t = useT();
  const { colors } = useTones();
  const bottom = useBottomInset();
  const [open, setOpen] = useState<'speed' | 'driver'>();
  const chosen = `${count} ${t('selected')}`;
  const close = () => setOpen(undefined);
  const options = (drivers.data ?? []).map(({ id, name }) => ({ value: id, name }));
  return (
    <View
      style={[
        styles.bar,
        { backgroundColor: colors.surface, borderTopColor: colors.border, paddingBottom: 10 + bottom },
      ]}
    >
      <BulkButton glyph="vehicle_group" label="Group" disabled={busy} onPress={onGroup} />
      <BulkButton glyph="vehicle_up" label="Max Speed" disabled={busy} onPress={() => setOpen('speed')} />
      <BulkButton
        glyph="driver"
        label="Driver"
        disabled={busy}
        onPress={() => {
          if (drivers.failed) drivers.reload();
          setOpen('driver');
        }}
      />
      {busy && (
        // Beside the buttons it would make them narrower, and cut their names.
        <ActivityIndicator accessibilityLabel={t('Saving...')} color={colors.text} style={StyleSheet.absoluteFill} />
      )}
      <PickerSheet
        visible={open === 'speed'}
        title={`${t('Max Speed')} — ${chosen}`}
        options={SPEEDS.map(speedOption)}
        onSelect={(speed) => onChange({ speed }, `${t('Max Speed')}: ${speedOption(speed).name}`)}
        onClose={close}
      />
      <PickerSheet
        visible={open === 'driver'}
        title={`${t('Default driver')} — ${chosen}`}
        options={options}
        onSelect={(driver) => {
          const name = options.find(({ value }) => value === driver)?.name;
          onChange({ default_driverid: driver }, `${t('Default driver')}: ${name}`);
        }}
        onClose={close}
        searchable
      />
    </View>
  );
}

interface BulkButtonProps {
  glyph: Glyph;
  label: TextKey;
  disabled: boolean;
  onPress: () => void;
}

function BulkButton({ glyph, label, disabled, onPress }: BulkButtonProps) {
  const t = useT();
  const { fill } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(label)}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: fill },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      <Icon glyph={glyph} size={17} color={TONES.white} />
      <Text numberOfLines={1} variant="caption" weight="bold" tone="white" style={styles.label}>
        {t(label)}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingTop: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  button: {
    flex: 1,
    minWidth: 0,
    minHeight: 52,
    gap: 4,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { paddingHorizontal: 4 },
  pressed: { opacity: 0.75 },
  disabled: { opacity: 0.35 },
});
