import type { TextKey } from '@/core/i18n';
import { fmtAmount } from '@/kit/values/amounts';
import { numberText, readNumber, type NumberLimits } from '@/kit/values/number_text';

import type { FuelProfile } from '../api/fuel_profiles';

/** Numbers as they are typed. */
export interface ProfileDraft {
  name: string;
  unit: number;
  tanks: number;
  volume: string;
  volume2: string;
  precision: string;
  input: string;
}

export const LIMITS = {
  volume: { min: 0 },
  volume2: { min: 0 },
  precision: { min: 0, max: 100 },
  input: { min: 0, whole: true },
} satisfies Partial<Record<keyof ProfileDraft, NumberLimits>>;

export const draftOf = (profile: FuelProfile): ProfileDraft => ({
  name: profile.name,
  unit: profile.unit,
  tanks: profile.total_cuves,
  volume: numberText(profile.volume || null),
  volume2: numberText(profile.volume2 || null),
  precision: numberText(profile.precision),
  input: numberText(profile.input_switch),
});

/** The profile to store, or why it can't be. A second tank that is switched off keeps its volume. */
export function profileOf(draft: ProfileDraft, listed: FuelProfile): FuelProfile | TextKey {
  const read = (name: keyof typeof LIMITS) => readNumber(draft[name], LIMITS[name]);
  const [volume, precision, input] = [read('volume'), read('precision'), read('input')];
  const volume2 = draft.tanks === 2 ? read('volume2') : { value: listed.volume2, error: '' };
  const name = draft.name.trim();
  if (!name) return 'Name is required.';
  if (volume.error || volume2.error || precision.error || input.error) return 'Malformed form';
  if (!volume.value) return 'Volume must be greater than 0.';
  return {
    ...listed,
    name,
    unit: draft.unit,
    total_cuves: draft.tanks,
    volume: volume.value,
    volume2: volume2.value ?? 0,
    precision: precision.value || 100,
    input_switch: input.value ?? 1,
  };
}

const short = (value: number) => fmtAmount(value, { decimals: [0, 2] });

/** "380 L + 300 • 97.5%" */
export function capacityText({ volume, volume2, unit, total_cuves, precision }: FuelProfile) {
  const first = `${short(volume)} ${unit === 2 ? 'gal' : 'L'}`;
  const second = total_cuves === 2 ? ` + ${short(volume2)}` : '';
  return `${first}${second}${precision && precision !== 100 ? ` • ${short(precision)}%` : ''}`;
}
