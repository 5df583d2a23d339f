/*
 * Gives each account that has vehicles the same four zones, drawn around landmarks of the city and
 * sorted into two groups. A zone starts from shared defaults and overrides what sets it apart; its
 * outline is written as text, either by box as a polygon or by round as a circle. circleZone makes
 * a zone of the same form around a spot of the caller's choice, outside any account.
 */
import type { Spot } from '../types';
import { city } from './city';
import type { Group } from './fleet_types';
import { perAccount } from './kept';
import type { Fleet } from './world';

/**
 * bordersOf remembers a route's crossings by the vertex text alone, so zones with the same text
 * share one result.
 */
export interface Zone {
  id: number;
  group: number;
  name: string;
  color: string;
  /** A polygon as "lat:lng*lat:lng…", a circle as "lat,lng,metres". */
  vertex: string;
  show: number;
  max_speed: number;
  type: number;
  max_inzone: number;
  max_tinzone: number;
  idling_inzone: number;
  speeding_tolerance: number;
  fuel_impact: number;
  country: string;
  region: string;
  department: string;
  district: string;
}

const RESTRICTED = 'Restricted';

/** Zones stand here and not beside their answers, since addresses and alarms follow from them. */
export const zonesOf = perAccount(({ account }): { groups: Group[]; zones: Zone[] } => {
  if (!account.vehicles) return { groups: [], zones: [] };
  // For account 5 the groups are 501 and 502 and the zones 511 to 514. waypointsOf counts from the
  // same base, with groups from 503 and points from 520, so the ids don't meet.
  const key = account.id * 100;
  return {
    groups: [
      { id: key + 1, name: 'Sites' },
      { id: key + 2, name: RESTRICTED },
    ],
    zones: [
      {
        ...plain,
        id: key + 11,
        group: key + 1,
        name: 'Port',
        color: '#3b82f6',
        vertex: box('Terminal à conteneurs', 0.006),
        max_speed: 30,
      },
      {
        ...plain,
        id: key + 12,
        group: key + 1,
        name: 'Dépôt Nord',
        color: '#22c55e',
        vertex: round('Dépôt Nord', 450),
        type: 2,
        max_tinzone: 240,
      },
      {
        ...plain,
        id: key + 13,
        group: key + 2,
        name: 'Marché central',
        color: '#ef4444',
        vertex: round('Marché central', 380),
        max_speed: 30,
        type: 4,
      },
      {
        ...plain,
        id: key + 14,
        group: key + 2,
        name: 'Old quarter',
        color: '#f59e0b',
        vertex: box('Mairie', 0.005),
        show: 0,
      },
    ],
  };
});

/**
 * An account without vehicles has neither groups nor zones, and the answer is an empty list.
 */
export function restrictedZones(fleet: Fleet): Zone[] {
  const { groups, zones } = zonesOf(fleet);
  const restricted = groups.find(({ name }) => name === RESTRICTED);
  return zones.filter(({ group }) => group === restricted?.id);
}

/**
 * Must be spread first, or it would overwrite a zone's own values. Since it is set up after
 * zonesOf, no zone may be built while this module is still loading.
 */
const plain = {
  show: 1,
  max_speed: 0,
  type: 1,
  max_inzone: 0,
  max_tinzone: 0,
  idling_inzone: 0,
  speeding_tolerance: 0,
  fuel_impact: 0,
  country: 'CM',
  region: 'Littoral',
  department: 'Wando',
  district: city.name,
};

export const circleZone = (name: string, spot: Spot, metres: number): Zone => ({
  ...plain,
  id: 0,
  group: 0,
  name,
  color: '',
  vertex: [...spot, metres].join(','),
});

/**
 * A name that is not a landmark puts the zone at the city's centre.
 */
const landmark = (name: string) =>
  city.places.find((one) => one.kind === 'landmark' && one.name === name)?.at ?? city.centre;

/**
 * The reach is in degrees: with 0.006 the northernmost corner lies 0.0072 above the landmark. The
 * corners go round in order, and the first isn't repeated at the end.
 */
function box(name: string, reach: number) {
  const [lat, lng] = landmark(name);
  const corners = [
    [1, -1],
    [1.2, 0.2],
    [0.9, 1.1],
    [-1, 1],
    [-1.1, -0.8],
  ] as const;
  return corners.map(([y, x]) => `${(lat + y * reach).toFixed(6)}:${(lng + x * reach).toFixed(6)}`).join('*');
}

/**
 * Writes a circle; no number is rounded here.
 */
const round = (name: string, metres: number) => [...landmark(name), metres].join(',');
