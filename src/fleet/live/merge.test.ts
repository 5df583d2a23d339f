/*
 * Checks what a socket message does to a vehicle record: which time becomes the start of a running
 * mode, which fields change, and when a message counts as overtaken. The merges begin with a
 * stopped vehicle and send the message through `readNews` first, so reading and merging are tested
 * together.
 */
import { readNews } from '../api/vehicle_record';
import type { VehicleRecord } from '../api/vehicles';
import { isStale, mergeWSData } from './merge';

const stopped: VehicleRecord = {
  vindex: 7,
  rmode: 0,
  dt: '2026-03-02 08:00:00',
  dtrun: '2026-03-02 07:30:00',
  drv: 'Awa',
  cam: 1,
  pw: { acc: 0, vbatt: 12.4 },
};
const merge = (message: object, vehicle = stopped) => mergeWSData(vehicle, readNews({ vindex: 7, ...message })!);

it.each([
  [
    'a new running mode begins with the fix that reports it',
    { rmode: 1, dt: '2026-03-02 08:02:00' },
    '2026-03-02 08:02:00',
  ],
  ['the start that the server sends counts', { rmode: 1, dtrun: '2026-03-02 07:59:00' }, '2026-03-02 07:59:00'],
  ['without any time the last fix is the start', { rmode: '1' }, '2026-03-02 08:00:00'],
  ['a start without a mode is ignored', { dtrun: '2026-03-02 07:59:00' }, '2026-03-02 07:30:00'],
  ['the same mode goes on', { rmode: 0, dt: '2026-03-02 08:02:00' }, '2026-03-02 07:30:00'],
])('%s', (_, message, dtrun) => {
  expect(merge(message).dtrun).toBe(dtrun);
});

// A held mode of -1 counts as not known, so `dtrun` stays 07:30 although the message brings mode 1
// at 08:02.
it('does not take the first known mode for a change', () => {
  expect(merge({ rmode: 1, dt: '2026-03-02 08:02:00' }, { ...stopped, rmode: -1 }).dtrun).toBe(stopped.dtrun);
});

// The merge copies whatever keys the news has, so `cam` and `imei` must already be dropped by
// `readNews`, while an emptied `drv` has to stay as a key to clear the old name.
it('replaces the power block whole, clears what the server empties and leaves the vehicle’s equipment alone', () => {
  const merged = merge({ pw: { acc: 1 }, drv: null, cam: 0, imei: 'other' });
  expect(merged).toMatchObject({ pw: { acc: 1 }, cam: 1 });
  expect(merged.pw?.vbatt).toBeUndefined();
  expect(merged.drv).toBeUndefined();
  expect(merged.imei).toBeUndefined();
});

it('knows a message that was overtaken', () => {
  const at = (dt?: string) => isStale(stopped, { vindex: 7, dt });
  expect([at('2026-03-02 07:59:55'), at('2026-03-02 08:00:00'), at()]).toEqual([true, false, false]);
});
