/*
 * Picks one label and colour from two flags. Simulated is tested first, so an accessory that is
 * both simulated and connected reads "Simulated", not "Online"; the connection counts only for
 * real ones.
 */
import { View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Pill } from '@/kit';

import type { IotInstance } from '../api/accessories';
import { IOT_COLORS } from '../kit';

/** Whether an accessory can be reached, or is none at all. */
export function StatePill({ of: { simulated, connected } }: { of: IotInstance }) {
  const t = useT();
  const [label, color]: [TextKey, string] = simulated
    ? ['Simulated', IOT_COLORS.simulated]
    : connected
      ? ['Online', IOT_COLORS.good]
      : ['Offline', IOT_COLORS.off];
  return (
    <View>
      <Pill title={t(label)} color={color} />
    </View>
  );
}
