/*
 * Answers where a spot is: in which zone, and at what address. Zones carry their outline as text,
 * which is parsed once and kept by that text, so an edited outline gets a new shape by itself.
 * Addresses combine a street with the nearest district, and with a landmark if one is close.
 * Callers that know their street pass its index, while others have it searched for first.
 */
import type { Spot } from '../types';
import { city, distanceKm } from './city';
import type { Fleet } from './world';
import { zonesOf, type Zone } from './zones';

const districts = city.places.filter((place) => place.kind === 'district');
const landmarks = city.places.filter((place) => place.kind === 'landmark');

type Shape = { kind: 'circle'; centre: Spot; km: number } | { kind: 'polygon'; corners: Spot[] };
const shapes = new Map<string, Shape>();

/**
 * "4.05,9.7,300" is a circle of 0.3 km, and "4:9*4:10*5:10" a polygon of three corners.
 */
function shapeOf(vertex: string): Shape {
  let shape = shapes.get(vertex);
  if (!shape) {
    const [lat = 0, lng = 0, metres = 0] = vertex.split(',').map(Number);
    shape = vertex.includes('*')
      ? { kind: 'polygon', corners: vertex.split('*').map((pair) => spotOf(pair.split(':'))) }
      : { kind: 'circle', centre: [lat, lng], km: metres / 1000 };
    // Outlines come and go with edits, so the cache is emptied once it has outgrown 500; shapes
    // are simply parsed again.
    if (shapes.size > 500) shapes.clear();
    shapes.set(vertex, shape);
  }
  return shape;
}

const spotOf = ([lat, lng]: string[]): Spot => [Number(lat), Number(lng)];

export function inZone(zone: Zone, spot: Spot): boolean {
  const shape = shapeOf(zone.vertex);
  if (shape.kind === 'circle') return distanceKm(shape.centre, spot) <= shape.km;
  // Counts the edges that lie beyond the spot on its own latitude: an odd number means inside. In
  // a square from 0,0 to 2,2 the spot 1,1 has cuts at 2 and 0; only 1 < 2 flips, so it is inside.
  let inside = false;
  let before = shape.corners.at(-1);
  for (const corner of shape.corners) {
    // An edge along one latitude fails this test, which also keeps the division below from
    // dividing by zero.
    if (before && corner[0] > spot[0] !== before[0] > spot[0]) {
      const cut = ((before[1] - corner[1]) * (spot[0] - corner[0])) / (before[0] - corner[0]) + corner[1];
      if (spot[1] < cut) inside = !inside;
    }
    before = corner;
  }
  return inside;
}

export const zoneAt = (fleet: Fleet, spot: Spot) => zonesOf(fleet).zones.find((zone) => inZone(zone, spot))?.name ?? '';

/**
 * Squared degrees are enough for comparing, and spare the costlier distance. The first of equals
 * wins, and an empty list gives undefined.
 */
function nearest(places: typeof districts, spot: Spot) {
  let best = places[0];
  let closest = Infinity;
  for (const place of places) {
    const away = (place.at[0] - spot[0]) ** 2 + (place.at[1] - spot[1]) ** 2;
    if (away < closest) [best, closest] = [place, away];
  }
  return best;
}

/** An address as the platform writes it: "[120m] Marché central, Rue du Puits, Makéa [=] zone". */
export function addressOf(spot: Spot, street: number, zone = ''): string {
  const landmark = nearest(landmarks, spot);
  const metres = landmark ? Math.round(distanceKm(landmark.at, spot) * 1000) : Infinity;
  const near = metres < 250 ? `[${metres}m] ${landmark?.name ?? ''}, ` : '';
  const tail = zone ? ` [=] ${zone}` : '';
  return `${near}${city.streets[street]?.name ?? ''}, ${nearest(districts, spot)?.name ?? ''}${tail}`;
}

/** The address of any spot on the map. */
export function addressNear(spot: Spot): string {
  let street = 0;
  let closest = Infinity;
  city.streets.forEach(({ line }, index) => {
    for (const point of line) {
      const away = distanceKm(point, spot);
      if (away < closest) [street, closest] = [index, away];
    }
  });
  return closest < 3 ? addressOf(spot, street) : '---';
}
