/*
 * Runs startImport against the demo server on fake timers, and checks through tellImport and
 * notImported what a run reports. The cases disturb a run in different ways: the network goes and
 * comes back, the user stops it, or another account signs in. Counting requests and reading the
 * table back show whether the report agrees with what the server received.
 */
import { useDemoServer } from '@/core/testing';

import { getConfigEntry, listConfigEntries, type ConfigEntry } from '../../api/app_config';
import { notImported, startImport, tellImport, type ImportOutcome } from './import_run';

const server = useDemoServer();
beforeEach(async () => {
  jest.useFakeTimers();
  await server.signIn('admin');
});
afterEach(() => jest.useRealTimers());

const entries = ['a', 'b', 'c', 'd', 'e'].map((config_key): ConfigEntry => ({
  config_key,
  config_value: '1',
  description: '',
  category: 'general',
  data_type: 'integer',
  editable: true,
  sort_order: 0,
}));
const told = (outcome: ImportOutcome) => tellImport(outcome, (text) => text ?? '');
const keys = (some: readonly ConfigEntry[]) => some.map(({ config_key }) => config_key).join('');

async function end({ outcome }: ReturnType<typeof startImport>) {
  // The async form lets promise callbacks run between timers. The loop needs that, as it sends an
  // entry after the one before has been settled.
  await jest.advanceTimersByTimeAsync(100_000);
  return outcome;
}

test('a network that breaks in between costs the entries that were sent meanwhile, and they are named', async () => {
  const steps: string[] = [];
  const run = startImport(
    entries.map((entry) => (entry.config_key === 'a' ? { ...entry, config_value: 'one' } : entry)),
    ({ failed, left }) => {
      steps.push(`${left.length} ${failed.length}`);
      // The callback runs just before an entry is sent, with that entry still counted in left. So
      // 3 left cuts off c, 2 left cuts off d, and 1 left brings the network back for e.
      server.offline = left.length === 3 || left.length === 2;
    },
  );
  const outcome = await end(run);
  expect(steps).toEqual(['5 0', '4 1', '3 1', '2 2', '1 3']);
  expect(told(outcome)).toBe(
    [
      'Imported 2 entries — 3 failed',
      'The service cannot read "one" as integer.\na',
      'The server did not answer, and these may have gone in\nc, d',
      'What is missing is left in the text, to be imported again.',
    ].join('\n\n'),
  );
  server.offline = false;
  const { rows } = await listConfigEntries({ limit: 1000 });
  const missing = entries.filter(({ config_key }) => !rows.some((row) => row.config_key === config_key));
  expect([keys(notImported(outcome)), keys(missing)]).toEqual(['acd', 'acd']);
  // slice(1) drops a, whose value would be refused again, so c and d remain.
  expect(told(await end(startImport(notImported(outcome).slice(1), () => {})))).toBe('Imported 2 entries');
});

test('a stopped import waits for no answer, and sends nothing more', async () => {
  const release = server.hold(({ params }) => params.config_key === 'b');
  const run = startImport(entries, () => {});
  // Lets the answer for a come in and b go out, so that the stop falls while b is held.
  await jest.advanceTimersByTimeAsync(0);
  run.stop();
  expect(told(await run.outcome)).toMatch(/^Imported 1 entries — 1 failed — 3 not sent\n\n.* may have gone in\nb\n/);
  release();
  await jest.advanceTimersByTimeAsync(100_000);
  expect(server.asked('AppConfig/import')).toHaveLength(2);
  expect(await getConfigEntry('c')).toBeNull();
});

test('an import ends with the account that began it', async () => {
  const release = server.hold('AppConfig/import');
  const run = startImport(entries, () => {});
  await server.signIn('partner');
  release();
  // a was sent before the change of account; b to e stay in left.
  expect((await end(run)).left).toHaveLength(4);
  expect(server.asked('AppConfig/import')).toHaveLength(1);
});
