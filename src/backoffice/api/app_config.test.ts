/*
 * Checks how settings are read, exported, saved and seeded, against a demo server with an admin
 * signed in. Replaced replies supply the odd cases: fields of the wrong type, refusals, broken
 * JSON and a proxy's page. The common thread is that a failure must not pass for an absence,
 * because a key taken to be free could be written over.
 */
import type { Known } from '@/core/state/effects';
import { useDemoServer } from '@/core/testing';

import {
  getConfigEntry,
  listConfigEntries,
  parseConfigExport,
  saveConfigEntry,
  seedDefaults,
  serializeConfig,
} from './app_config';

const server = useDemoServer();
beforeEach(() => server.signIn('admin'));

/**
 * What a row without any fields is read as. The cases below name only where they differ from it.
 */
const EMPTY = {
  config_key: '',
  config_value: '',
  description: '',
  category: 'general',
  data_type: 'string',
  editable: false,
  sort_order: 0,
};

// The value keeps 0 and false as texts, while for the description, category and type they count as
// nothing. So a category of 0 becomes 'general', but the text '0' stays. An unknown type such as
// 'colour' is kept, and an order of 'first' becomes 0.
test.each([
  ['nothing', {}, {}],
  ['null', { config_value: null, category: null, data_type: null, editable: null, sort_order: null }, {}],
  ['0', { config_value: 0, description: 0, category: 0, data_type: 0, editable: 0 }, { config_value: '0' }],
  ['false', { config_value: false, description: false, editable: false }, { config_value: 'false' }],
  [
    'texts',
    { editable: '1', sort_order: ' 12.5 ', category: '0' },
    { editable: true, sort_order: 12.5, category: '0' },
  ],
  ['words', { editable: 'true', sort_order: 'first', data_type: 'colour' }, { data_type: 'colour' }],
  ['an object', { config_value: { port: 80 }, editable: true }, { config_value: '{"port":80}', editable: true }],
])('a row of %s is read', async (_, row, entry) => {
  server.reply('AppConfig/list', { rows: [row], totalCount: 0 });
  // The total is the one the server tells, even when it disagrees with the rows that came.
  expect(await listConfigEntries({})).toEqual({ rows: [{ ...EMPTY, ...entry }], total: 0 });
});

test('an export holds what was read, and is read back', async () => {
  const { rows, total } = await listConfigEntries({ limit: 1000 });
  // Equal numbers show that the limit of 1000 cut nothing off, so the round trip below covers
  // every entry.
  expect(rows).toHaveLength(total!);
  const text = serializeConfig(rows);
  expect(parseConfigExport(text)).toEqual(rows);
  // The flag is written as 1, not true, and the reader turns it back into true.
  expect(serializeConfig([{ ...EMPTY, config_key: 'a_b', editable: true }])).toBe(
    `[
  {
    "config_key": "a_b",
    "config_value": "",
    "description": "",
    "category": "general",
    "data_type": "string",
    "editable": 1,
    "sort_order": 0
  }
]`,
  );
  // Valid JSON is not enough: anything but an array is no export.
  expect(['', '{"rows": []}', 'null', '7'].map(parseConfigExport)).toEqual([null, null, null, null]);
  // An array is accepted as an export, but items without a key are dropped, which here leaves
  // none.
  expect(parseConfigExport('[1, null, {"config_value": "lost"}]')).toEqual([]);
});

test('a setting is there once it was saved', async () => {
  const entry = { ...EMPTY, config_key: 'depot_hours', config_value: '', editable: true };
  expect(await getConfigEntry('depot_hours')).toBeNull();
  // The second argument is asked for by the type alone; saving does not read it.
  await saveConfigEntry(entry, {} as Known);
  expect(await getConfigEntry('depot_hours')).toEqual(entry);
});

test('only a server that finds nothing says that a key is free', async () => {
  // Gives the entry or null, or else the name of the error, so that both outcomes can be compared
  // in one list.
  const ask = async (reply: unknown) => {
    server.reply('AppConfig/get', reply);
    return getConfigEntry('session_days').catch((failure: Error) => failure.name);
  };
  expect([await ask({ success: true, rows: [] }), await ask({ success: false })]).toEqual([null, null]);
  // A refusal that gives a reason says nothing about the key, so it fails instead of giving null.
  expect(await ask({ success: false, msg: 'Too many connections' })).toBe('Refused');
  // JSON that breaks off must not be read as a page without rows.
  expect(await ask('{"success": true, "rows": [')).toBe('Refused');
  expect([await ask('<html>Bad gateway</html>'), await ask('')]).toEqual(['RequestFailed', 'RequestFailed']);
});

test.each([
  [{ success: false, msg: 'Busy' }, 'Busy'],
  ['<html>Bad gateway</html>', ''],
])('a seed that was answered with %j has added nothing', async (reply, message) => {
  expect(await seedDefaults()).toBeGreaterThan(0);
  // The first call filled in the missing keys, so the second finds nothing to add. The 0 is a real
  // answer, unlike the failures below, which must reject.
  expect(await seedDefaults()).toBe(0);
  server.reply('AppConfig/seed', reply);
  await expect(seedDefaults()).rejects.toThrow(message);
});
