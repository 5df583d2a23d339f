/*
 * Checks how markers in view are split into singles and bubbles, and when a window of kept markers
 * can go on being used. Bounds and a zoom go through `windowFor`, and the window that comes out is
 * what `MarkerIndex.within` searches. The later cases hand an earlier window back to `windowFor`,
 * or test the zoom levels and the fitted box by themselves.
 */
import { MarkerIndex } from './clusters';
import type { Coordinate } from './types';
import { boxAround, levelOf, windowFor } from './window';

/**
 * `reach` is in degrees to each side: 0.1 around the depot spans latitudes 3.95 to 4.15.
 */
const boundsAround = ({ latitude, longitude }: Coordinate, reach: number) => ({
  northEast: { latitude: latitude + reach, longitude: longitude + reach },
  southWest: { latitude: latitude - reach, longitude: longitude - reach },
});
const depot = { latitude: 4.05, longitude: 9.7 };
/**
 * A row running east, about 11 metres from one to the next this near the equator.
 */
const parked = (count: number, at = depot) =>
  Array.from({ length: count }, (_, index) => ({ ...at, longitude: at.longitude + index * 0.0001 }));
const arranged = (vehicles: (Coordinate | undefined)[], zoom: number, clustered = true) =>
  new MarkerIndex(vehicles, (vehicle) => vehicle).within(windowFor(boundsAround(depot, 0.1), zoom), clustered);

describe('markers of a layer', () => {
  // Five group at zoom 12 where four do not. 12.04 still counts as 12, but 12.1 is already past
  // it.
  it.each([
    { vehicles: 5, zoom: 12, singles: 0, bubbles: [5] },
    { vehicles: 4, zoom: 12, singles: 4, bubbles: [] },
    { vehicles: 5, zoom: 12.04, singles: 0, bubbles: [5] },
    { vehicles: 5, zoom: 12.1, singles: 5, bubbles: [] },
    { vehicles: 5, zoom: 0, singles: 0, bubbles: [5] },
  ])('$vehicles side by side at zoom $zoom', ({ vehicles, zoom, singles, bubbles }) => {
    const found = arranged(parked(vehicles), zoom);
    expect(found.singles).toHaveLength(singles);
    expect(found.bubbles.map(({ count }) => count)).toEqual(bubbles);
  });

  it('leaves out what has no position or is far from the view, and groups nothing when told so', () => {
    const near = parked(6);
    // The leading `undefined` shifts the near ones to places 1 to 6, so a mix-up between list
    // places and found records would show.
    const vehicles = [undefined, ...near, ...parked(6, { latitude: 48, longitude: 2 })];
    expect(arranged(vehicles, 15).singles).toEqual(near);
    expect(arranged(vehicles, 9, false).singles).toEqual(near);
    expect(arranged(vehicles, 9).bubbles).toHaveLength(1);
  });

  it('keeps the order of the list, wherever its records stand', () => {
    // Longitudes fall from 100 to -99 while latitudes repeat 0 to 6, so sorting by either would
    // break the order.
    const apart = Array.from({ length: 200 }, (_, index) => ({ latitude: index % 7, longitude: 100 - index }));
    const world = windowFor(boundsAround({ latitude: 0, longitude: 0 }, 100), 10);
    expect(new MarkerIndex(apart, (vehicle) => vehicle).within(world, true).singles).toEqual(apart);
  });

  it('knows where the members of a bubble stand', () => {
    const vehicles = parked(7);
    const index = new MarkerIndex(vehicles, (vehicle) => vehicle);
    const [bubble] = index.within(windowFor(boundsAround(depot, 0.1), 10), true).bubbles;
    // Members may come in any order; without a bubble the value is `undefined` and the check
    // fails.
    expect(bubble && index.members(bubble)).toEqual(expect.arrayContaining(vehicles));
  });
});

describe('the window of kept markers', () => {
  const first = windowFor(boundsAround(depot, 0.01), 15);

  it.each([
    { move: 'a short pan', bounds: boundsAround({ ...depot, latitude: 4.054 }, 0.01), zoom: 15, stays: true },
    { move: 'a long pan', bounds: boundsAround({ ...depot, latitude: 4.07 }, 0.01), zoom: 15, stays: false },
    { move: 'zooming in a little', bounds: boundsAround(depot, 0.006), zoom: 15.7, stays: true },
    { move: 'zooming in far', bounds: boundsAround(depot, 0.002), zoom: 17.3, stays: false },
    { move: 'coming down to where markers group', bounds: boundsAround(depot, 0.01), zoom: 12, stays: false },
  ])('after $move, stays: $stays', ({ bounds, zoom, stays }) => {
    // Compared by identity: a window that still serves comes back as the same object.
    expect(windowFor(bounds, zoom, first) === first).toBe(stays);
  });

  it('goes by the zoom as it is read', () => {
    // 7.96 reads as 8.0 and counts as 8, while 7.9 stays at 7; 12.05 reads as 12.1 and counts as
    // 13, as does 18.
    expect([0.4, 7.9, 7.96, 12.04, 12.05, 18].map(levelOf)).toEqual([1, 7, 8, 12, 13, 13]);
  });
});

it('never fits closer than some streets', () => {
  const box = boxAround([depot, depot]);
  expect((box?.northEast.latitude ?? 0) - (box?.southWest.latitude ?? 0)).toBeCloseTo(0.003);
  expect(boxAround([])).toBeUndefined();
});
