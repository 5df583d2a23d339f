import type { FuelProfile } from '../api/fuel_profiles';
import { capacityText, draftOf, profileOf, type ProfileDraft } from './profile_draft';

const LISTED: FuelProfile = {
  oid: 12,
  name: 'Hagen T480',
  model: '',
  volume: 380,
  volume2: 300,
  precision: 97.5,
  unit: 1,
  total_cuves: 2,
  input_switch: 2,
};

const saved = (typed: Partial<ProfileDraft>) => profileOf({ ...draftOf(LISTED), ...typed }, LISTED);

test.each<[Partial<ProfileDraft>, Partial<FuelProfile> | string]>([
  [
    { name: ' T500 ', volume: '380,5' },
    { name: 'T500', volume: 380.5 },
  ],
  [
    { tanks: 1, volume2: '3x' },
    { total_cuves: 1, volume2: 300 },
  ],
  [
    { volume2: '', precision: '', input: '' },
    { volume2: 0, precision: 100, input_switch: 1 },
  ],
  [{ precision: '0' }, { precision: 100 }],
  [{ name: ' ', volume: '' }, 'Name is required.'],
  [{ volume: '0' }, 'Volume must be greater than 0.'],
  [{ volume: '380 or so' }, 'Malformed form'],
  [{ precision: '150' }, 'Malformed form'],
])('typed %j is saved as %j', (typed, expected) => {
  if (typeof expected === 'string') expect(saved(typed)).toBe(expected);
  else expect(saved(typed)).toMatchObject(expected);
});

test.each<[Partial<FuelProfile>, string]>([
  [{}, '380 L + 300 • 97,5%'],
  [{ unit: 2, total_cuves: 1, precision: 100 }, '380 gal'],
  [{ volume2: 0, precision: 0 }, '380 L + 0'],
])('the capacity of %j reads "%s"', (changes, expected) => {
  expect(capacityText({ ...LISTED, ...changes })).toBe(expected);
});
