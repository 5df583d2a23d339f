import type { Spot } from '../types';
import { city, distanceKm } from './city';
import type { Group } from './fleet_types';
import { perAccount } from './kept';
import type { Fleet } from './world';

export interface Waypoint {
  id: number;
  group: number;
  name: string;
  lat: number;
  lng: number;
  url: string;
  private: number;
  showmap: number;
  width: number;
  height: number;
  country: string;
}

export const waypointsOf = perAccount(({ account }): { groups: Group[]; points: Waypoint[] } => {
  if (!account.vehicles) return { groups: [], points: [] };
  const key = account.id * 100;
  const landmarks = city.places.filter(({ kind }) => kind === 'landmark');
  return {
    groups: [
      { id: key + 3, name: 'Customers' },
      { id: key + 4, name: 'Fuel stations' },
    ],
    points: landmarks.slice(0, 14).map(({ name, at: [lat, lng] }, index) => ({
      id: key + 20 + index,
      group: name.startsWith('Station') ? key + 4 : key + 3,
      name,
      lat,
      lng,
      url: 'mpoints/def_point.png',
      private: index % 5 === 0 ? 1 : 0,
      showmap: 1,
      width: 32,
      height: 32,
      country: 'CM',
    })),
  };
});

/** Vehicles park at the crossing next to a place, which may be most of a block away. */
const NEAR_KM = 0.25;

/** The waypoint that a vehicle visits when it stops at a spot. */
export const waypointAt = (fleet: Fleet, spot: Spot) =>
  waypointsOf(fleet).points.find(({ lat, lng }) => distanceKm([lat, lng], spot) <= NEAR_KM);
