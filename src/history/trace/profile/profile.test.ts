import type { PlaybackPoint, TripAlarm } from '@/fleet/api/history';

import { alarmPositions, drawProfile } from './drawing';
import { ProfileGestures } from './gestures';
import { windowOf } from './window';

const WIDTH = 360;

describe('fingers', () => {
  /** A chart of 1000 points whose drawings come late: the gestures are told of a new window only by `draw`. */
  function chart(zoom: number, viewStart: number, playIndex = 0) {
    const gestures = new ProfileGestures();
    const shown = { zoom, viewStart };
    const sought: number[] = [];
    const draw = () =>
      gestures.follow({
        count: 1000,
        playIndex,
        room: WIDTH,
        left: 30,
        plotWidth: 302,
        ...shown,
        onZoomChange: (next) => (shown.zoom = next),
        onViewStartChange: (next) => (shown.viewStart = next),
        onSeek: (index) => sought.push(index),
      });
    draw();
    return { gestures, shown, sought, draw };
  }

  test('move a zoomed chart by what it shows, from where it is, and stop at its ends', () => {
    // Set beyond the last full window, it shows that one: points 750 to 999.
    const { gestures, shown, draw } = chart(4, 950);
    // 250 points are shown and 360 - 40 = 320 units move the chart by that many. The touch at 110
    // passes the tap tolerance and becomes the reference, so 142 is a move of 32: 32 * 250 / 320 =
    // 25 points back from 750.
    for (const x of [100, 110, 126, 142]) gestures.touch([x]);
    expect(shown.viewStart).toBe(725);
    draw();
    // 320 units from the reference at 110, thus one full window of 250 points. The redraw between
    // the moves has not changed the reference.
    gestures.touch([430]);
    expect(shown.viewStart).toBe(500);
    gestures.touch([4000]);
    expect(shown.viewStart).toBe(0);
  });

  test('zoom from the zoom in force, though its drawing has not come yet', () => {
    const { gestures, shown } = chart(1, 0, 500);
    gestures.zoomIn();
    // Half of the 1000 points are shown, with the played point 500 in the middle: 500 - 250.
    expect(shown).toEqual({ zoom: 2, viewStart: 250 });
    gestures.touch([100, 200]);
    gestures.touch([80, 230]);
    // The fingers go from 100 to 150 apart, which makes zoom 2 into 3. The start stays, as it is
    // still before the last full window.
    expect(shown).toEqual({ zoom: 3, viewStart: 250 });
    // One finger leaves: the other one moves the chart on from there.
    gestures.touch([230]);
    expect(shown).toEqual({ zoom: 3, viewStart: 250 });
    gestures.release(230);
    gestures.zoomOut();
    // At zoom 1.5 the window has 666 points, so it begins 333 before the played one.
    expect(shown).toEqual({ zoom: 1.5, viewStart: 167 });
    gestures.zoomOut();
    expect(shown).toEqual({ zoom: 1, viewStart: 0 });
  });

  test('that touch and leave choose a point, those that did more do not', () => {
    const { gestures, sought } = chart(4, 500);
    const tap = (...touches: number[][]) => {
      touches.forEach((places) => gestures.touch(places));
      gestures.release(touches[0]![0]!);
    };
    // Left edge of the plot: the first point shown.
    tap([30]);
    // Right edge, 30 + 302, with a move of 3 that still counts as a tap: the last point shown.
    tap([332], [335]);
    // Left of the plot there is no point to choose.
    tap([20]);
    tap([100], [120]);
    // A second finger rules out a tap, even if it leaves again.
    tap([100], [100, 200], [100]);
    expect(sought).toEqual([500, 749]);
  });
});

// A long list is thinned out, a start too late is moved back, and a window keeps at least ten
// points where the list has them: 100 points at zoom 16 would leave only six.
test.each([
  [1000, 1, 0, { start: 0, end: 1000, step: 3, samples: 334 }],
  [1000, 4, 950, { start: 750, end: 1000, step: 1, samples: 250 }],
  [100, 16, 0, { start: 0, end: 10, span: 10 }],
  [4, 16, 3, { start: 0, end: 4, samples: 4 }],
])('of %d points at zoom %d from %d shows %j', (count, zoom, viewStart, expected) =>
  expect(windowOf(count, { zoom, viewStart })).toMatchObject(expected),
);

const minute = (at: number) => `2026-03-10 08:${String(at).padStart(2, '0')}:00`;

function draw(speeds: readonly number[], limits: readonly number[] = []) {
  const points = speeds.map((spe, at) => ({ spe, lim: limits[at] ?? 0, dt: minute(at) }) as PlaybackPoint);
  return drawProfile(points, windowOf(points.length, { zoom: 1, viewStart: 0 }), { width: 340, height: 130 });
}

test('colours the speeds by the limit beside them, or by the usual one', () => {
  // The second point is needed because a band reaches from one point to the next; it gives none
  // itself.
  const fills = (speed: number, limit: number) => draw([speed, 0], [limit, limit]).bands.map(({ fill }) => fill);
  // Each speed sits at or just beside a border: below 2, below three quarters of 80, exactly at
  // them, and at the limit.
  const [blue, green, orange, red] = [fills(1.5, 80), fills(59, 80), fills(60, 80), fills(80, 80)];
  expect(new Set([blue, green, orange, red].map(String)).size).toBe(4);
  // With no limit anywhere, even 200 counts as within.
  expect(fills(200, 0)).toEqual(green);
  // The middle one as they come, not by size: 95 is above 90, 85 is not.
  expect(draw([95, 95, 85, 85, 0, 0, 0], [0, 0, 0, 0, 50, 90, 70]).over.match(/M/g)).toHaveLength(1);
  expect(draw([5, 12]).grid.map(({ value }) => value)).toEqual([0, 10, 20]);
});

test('marks an alarm at the nearest point, unless that is more than a minute away', () => {
  const { sample } = draw([1, 2, 3]);
  // The points are at 08:00, 08:01 and 08:02. The second alarm is exactly 60 seconds from the last
  // one and still counts, the third is 61 away, and the last two have no readable time.
  const alarms = ['2026-03-10 08:01:20', '2026-03-10 08:03:00', '2026-03-10 08:03:01', '', 'soon'];
  expect(
    alarmPositions(
      sample,
      alarms.map((dat) => ({ dat }) as TripAlarm),
    ),
  ).toEqual([1, 2]);
});
