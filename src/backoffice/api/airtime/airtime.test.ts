/*
 * Exercises the airtime API against a demo server: the figures, the refill queue and the scripts.
 * Each test starts signed in as admin, and some replace a reply to reach a case the demo data does
 * not give. Much of it checks that a refusal is not taken for an empty result, and that changes
 * are confirmed by reading the list again.
 */
import { useDemoServer } from '@/core/testing';

import { balancesOf } from '../../../../demo_server/answers/airtime/refills';
import { getAirtimeWidget, getBatchStatus, updateCarrierBalance } from './figures';
import { deleteRefills, listRefills } from './refills';
import {
  scriptAllowsStream,
  changeVehicleScript,
  deleteAirtimeScript,
  listAirtimeScripts,
  saveAirtimeScript,
} from './scripts';

const server = useDemoServer();
beforeEach(() => server.signIn('admin'));

// The figures may stand in the first row or, with no rows, in the reply itself. A reply with
// neither gives null, hence undefined through the optional chaining.
test.each([
  [{ rows: [{ pending: '12.5', balances: [{ carrier: 'A', carrier_code: 1, balance: '9' }] }] }, 12.5],
  [{ rows: [], pending: 3 }, 3],
  [{}, undefined],
])('the figures of %j', async (reply, pending) => {
  server.reply('Widget/status', reply);
  expect((await getAirtimeWidget())?.pending).toBe(pending);
});

// A refusal may come as a record or as a bare text; both must reject.
test.each([{ success: false, msg: 'Not now' }, 'Not now'])(
  'a read that is refused with %j is no empty one',
  async (reply) => {
    // Matching on the package catches all four reads, whose plug-ins and tasks differ.
    server.reply(({ params }) => params.package === 'airtime', reply);
    for (const read of [getAirtimeWidget, () => getBatchStatus(1), () => listRefills(1), listAirtimeScripts])
      await expect(read()).rejects.toThrow('Not now');
  },
);

test('a carrier’s balance is compared as a number with what its refills need', async () => {
  // As texts, '900' would sort after '1000' and hide the shortfall. The balance has no carrier
  // name, so its code is shown instead.
  server.reply('Widget/status', {
    rows: [{ pendings: [{ carrier_code: 'A', pending: '1000' }], balances: [{ carrier_code: 'A', balance: '900' }] }],
  });
  expect((await getAirtimeWidget())?.balances).toEqual([{ carrier: 'A', balance: 900, pending: 1000 }]);
});

test('a refill is read with what the server leaves out', async () => {
  // The fourth link, the text '1', does not count as connected, although the number 1 does.
  const links = [true, 1, 'true', '1', 0].map((connected, position) => ({ id: position + 1, connected, status: 'x' }));
  server.reply('Airtime/batchstatus', { pending: links, stats: { failed_count: '2' } });
  const { pending, completed, stats } = await getBatchStatus(100);
  expect(pending.map(({ connected }) => connected)).toEqual([true, true, true, false, false]);
  // A status that is no number is read as 0, which is also the value for done.
  expect(pending[0]).toMatchObject({ status: 0, amount: 0, tag: '' });
  expect([completed, stats.failed_count, stats.pending_amount]).toEqual([[], 2, 0]);
});

test('refills are removed from a queue of several pages, also while others are queued', async () => {
  const queue = await listRefills(500);
  // One page holds 500 refills, so more than 600 proves that a second page was read.
  expect(queue.length).toBeGreaterThan(600);
  const [first, second] = queue;
  const gone = 999;
  // Only ids that were queued before and are missing afterwards come back, so 999 is not reported
  // as removed.
  expect(await deleteRefills([first!.id, gone], 500)).toEqual([first!.id]);
  expect((await listRefills(500)).map(({ id }) => id)).not.toContain(first!.id);
  expect(await deleteRefills([second!.id], 500)).toEqual([second!.id]);
});

test('a script goes back whole, with the codes that no screen shows', async () => {
  const [script] = await listAirtimeScripts();
  await saveAirtimeScript({ ...script!, script_name: 'Renamed' });
  // The form carries everything as text, with switches as '1' or '0'. The last three are codes
  // from the nested group, sent as plain fields.
  expect(server.asked('ScriptsEdit/update')[0]?.params).toMatchObject({
    id: '1',
    script_name: 'Renamed',
    amount: '2000',
    default_network_script: '1',
    do_stream: '0',
    send_mode: '2',
    adjust_validity: '7',
    minimum_main_visible_days: '5',
  });
  expect((await listAirtimeScripts())[0]).toEqual({ ...script, script_name: 'Renamed' });
});

test('a script is gone only when it is listed no more', async () => {
  // The script is still listed, so the server's reply is examined and its reason is thrown.
  await expect(deleteAirtimeScript(1)).rejects.toThrow('_REC_IN_USE_');
  server.reply('ScriptsEdit/delete', '_OK_');
  // The reply claims success, but the script is still listed. True therefore means that it was
  // kept.
  expect(await deleteAirtimeScript(1)).toBe(true);
});

test('a boost brings the right to stream', async () => {
  const scripts = await listAirtimeScripts();
  // The right comes from do_stream or from a booster_script_id above 0.
  expect(scripts.filter(scriptAllowsStream).map(({ id }) => id)).toEqual([4, 5, 6]);
});

test('the desk corrects a balance, and gives a card another script', async () => {
  await updateCarrierBalance('LAG', 12_000);
  // Looks into the demo server's own data, not at a reply, to see that the balance was stored.
  expect(balancesOf(server.demo.world).LAG).toBe(12_000);
  const [refill] = await listRefills(100);
  await changeVehicleScript(refill!.vindex, 7);
  // The script is changed by vehicle, and the refill read again shows the new script's name.
  expect((await listRefills(100))[0]?.script_name).toBe('Baobab semaine');
  await expect(changeVehicleScript(refill!.vindex, 99)).rejects.toThrow('_NOT_FOUND_');
});
