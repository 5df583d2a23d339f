/*
 * Gives an empty list of signs its first entries. The short rows of `SEED_SIGNS` hold only what
 * differs between signs; `seed` adds the rest and `newSign` an id, and `saveSigns` stores the
 * outcome.
 */
import { newSign, saveSigns, type RoadSign } from './road_signs';

/** The usual ones by kind of road, in km/h. */
export const CAMEROON_SPEED_LIMITS = {
  urban: 50,
  urban_main: 60,
  national: 80,
  national_fast: 90,
  highway: 110,
  school: 30,
  hospital: 30,
  works: 30,
  residential: 40,
} as const;

const { urban, urban_main: main, national, school, hospital, residential } = CAMEROON_SPEED_LIMITS;

type Seed = readonly [type: string, lat: number, lng: number, speedLimit?: number];

export const SEED_SIGNS: readonly Seed[] = [
  ['speed_limit', 4.0511, 9.7679, main],
  ['speed_limit', 4.15, 9.71, national],
  ['speed_limit', 4.62, 9.94, urban],
  ['speed_limit', 4.95, 10.14, national],
  ['speed_bump', 4.1847, 9.7432],
  ['control_police', 4.32, 9.81],
  ['speed_limit', 5.28, 10.1, urban],
  ['speed_limit', 5.47, 10.42, urban],
  ['speed_bump', 5.35, 10.25],
  ['radar_fixed', 5.4, 10.35],
  ['speed_limit', 4.0483, 9.7043, urban],
  ['speed_limit', 4.0205, 9.6952, residential],
  ['zone_school', 4.035, 9.71, school],
  ['zone_hospital', 4.04, 9.72, hospital],
  ['poi_fuel', 4.05, 9.73],
  ['speed_limit', 3.868, 11.521, urban],
  ['speed_limit', 3.848, 11.502, main],
  ['zone_school', 3.855, 11.515, school],
  ['zone_hospital', 3.87, 11.53, hospital],
];

/** Gives a phone that knows no signs the first ones, and tells how many. */
export async function importSeedSigns(): Promise<number> {
  let imported = 0;
  // `saveSigns` may call this twice, first to see whether anything changes and then for the list
  // that it stores. So `imported` is set, not added to, or 19 would become 38. Giving back `signs`
  // itself means that nothing is written.
  await saveSigns((signs) => {
    imported = signs.length ? 0 : SEED_SIGNS.length;
    return signs.length ? signs : SEED_SIGNS.map(seed);
  });
  return imported;
}

/**
 * Without `expiresAt` these signs stay for good.
 */
const seed = ([type, lat, lng, speedLimit]: Seed): RoadSign =>
  newSign({
    type,
    lat,
    lng,
    speedLimit,
    confidence: 0.8,
    confirmed: false,
    source: 'osm',
    createdAt: Date.now(),
    radius: 50,
    alertDistance: 500,
  });
