import { useLoad } from '@/core/state/load';
import { getCountries, getMakes } from '@/fleet/api/vehicles';

import { loadDrivers, loadVehicleTree } from '../api/vehicle_settings';

/** Speeds that trackers are set to, in km/h. */
export const SPEEDS = [40, 50, 60, 70, 80, 90, 100, 110, 120, 130, 140, 160, 180] as const;

export const speedOption = (speed: number) => ({ value: speed, name: `${speed} km/h` });

/** What the editor's pickers offer. One that can't be read is empty and hinders nothing. */
export function useChoices() {
  const makes = useLoad('makes', getMakes);
  const countries = useLoad('countries', getCountries);
  const drivers = useLoad('drivers', loadDrivers);
  const groups = useLoad('groups', () => loadVehicleTree());
  const failed = [makes, countries, drivers, groups].filter((each) => each.failed && !each.loading);
  return {
    brands: (makes.data ?? []).map(({ name }) => ({ value: name, name })),
    countries: (countries.data ?? []).map(({ code, country }) => ({ value: code, name: country })),
    groups: (groups.data ?? []).map(({ oid, text }) => ({ value: oid, name: text })),
    drivers: [
      { value: 0, label: 'No default driver' as const },
      ...(drivers.data ?? []).filter(({ id }) => id).map(({ id, name }) => ({ value: id, name })),
    ],
    failed: failed.length > 0,
    reload: () => failed.forEach((each) => each.reload()),
  };
}

export type Choices = ReturnType<typeof useChoices>;
