import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTones } from '@/kit';

/** Holds what a list is for, such as a `VehicleButton`, above its figures. */
export function ChoiceBar({ children }: { children: ReactNode }) {
  const { colors } = useTones();
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>{children}</View>
  );
}

const styles = StyleSheet.create({
  bar: { paddingHorizontal: 12, paddingVertical: 8, borderBottomWidth: StyleSheet.hairlineWidth },
});
