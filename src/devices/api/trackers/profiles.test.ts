/*
 * Checks the profile requests, and a few of their neighbours in the catalogue and the fleet,
 * against a demo server. A test either puts its own reply in place with `server.reply` or signs in
 * and takes the demo data. The results then show how replies are read, while `server.asked` shows
 * what was sent, with parameters as texts.
 */
import { useDemoServer } from '@/core/testing';

import { listCatalogSettings, parseValueOptions } from './catalog';
import { listFleetVehicles } from './fleet';
import {
  applyProfile,
  getProfile,
  listDeviceModels,
  listProfileItems,
  listProfiles,
  listSettingCategories,
} from './profiles';

const server = useDemoServer();

test('a profile belongs to the platform where the server says so with true or 1, not with the text "1"', async () => {
  server.reply('DeviceSettingsProfiles', {
    rows: [true, 1, '1', 'true', 0].map((is_global, id) => ({ id, is_global })),
  });
  expect((await listProfiles()).map(({ is_global }) => is_global)).toEqual([true, true, false, false, false]);
});

// The first reply holds the profile in `rows`. The second is itself the record, with its id as a
// text and no items, which gives [7, 0]. The third has neither rows nor an id, so `profile &&`
// passes the null on to the comparison.
test.each([
  [{ rows: [{ id: 7, items: [{ id: 1 }] }] }, [7, 1]],
  [{ success: true, id: '7', name: 'Taxis' }, [7, 0]],
  [{ rows: [] }, null],
])('the profile in %j', async (reply, expected) => {
  server.reply('DeviceSettingsProfiles', reply);
  const profile = await getProfile(7);
  expect(profile && [profile.id, profile.items.length]).toEqual(expected);
});

test('models and categories come as texts or as records', async () => {
  // One reply serves both reads. The record with an empty `model` falls through to its `name`,
  // "C", and the record without names and the empty text are dropped.
  server.reply('DeviceSettingsProfiles', {
    rows: ['A', { model: 'B', category: 'D' }, { model: '', name: 'C' }, {}, ''],
  });
  expect(await listDeviceModels()).toEqual(['A', 'B', 'C']);
  expect(await listSettingCategories()).toEqual(['A', 'D', 'C']);
});

test('a profile’s settings can be had alone', async () => {
  await server.signIn();
  expect(await listProfileItems(7)).toEqual((await getProfile(7))?.items);
});

test('a limit that the catalogue lacks is none, not 0', async () => {
  server.reply('DeviceSettingsCatalog', { rows: [{ min_value: 0, max_value: null }, { min_value: '-5' }] });
  expect(await listCatalogSettings()).toMatchObject([
    { min_value: 0, max_value: null },
    { min_value: -5, max_value: null },
  ]);
  expect(parseValueOptions('A | B;C,,D')).toEqual(['A', 'B', 'C', 'D']);
});

test('the trackers of all accounts are asked for by their tags', async () => {
  await server.signIn('partner');
  const { rows, total } = await listFleetVehicles({ limit: 20 });
  expect(server.asked('Vehicles')[0]?.params).toMatchObject({
    customer: '-1',
    query: '',
    actived: '-1',
    start: '0',
    limit: '20',
    sort: 'tag',
    dir: 'ASC',
  });
  expect(rows).toHaveLength(20);
  expect(total).toBeGreaterThan(300);
});

test('a profile is pushed once, whatever becomes of the request', async () => {
  // `toMatchObject` also compares the length of an array, so a second request after the 503 would
  // fail the test.
  server.reply('DeviceSettingsProfiles', 'Busy', 503);
  await expect(applyProfile(3, [12, 15])).rejects.toThrow();
  expect(server.asked('DeviceSettingsProfiles').map(({ params }) => params)).toMatchObject([
    { task: 'apply', profile_id: '3', vehicle_ids: '12,15', apply_now: '1' },
  ]);
});
