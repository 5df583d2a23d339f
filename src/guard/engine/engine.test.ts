/*
 * Runs the guard's engine against the demo server and faked storage, files, network and position,
 * and checks what the guard is shown and what the server was told. Each test signs in, starts the
 * engine for one account key and moves a faked clock by hand, so work has to be started before the
 * time passes in which it can end. Restarts are played by resetting the engine and starting it
 * again from what storage kept. Storage, position and network are shared by all tests and are put
 * back between them.
 */
import { networkStatus } from '@/core/server/network_status';
import { useDemoServer } from '@/core/testing';
import { keptFiles } from '@/platform/kept_files/index.fake';
import { network } from '@/platform/network/index.fake';
import { position } from '@/platform/position/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { DEMO_CODES } from '../demonstration/data';
import { syncLabel } from '../shared/sync_pill';
import { itemName } from '../sync/item_name';
import { resetGuard, setDemoMode, startGuard } from './engine';
import { importAttachment, newIncidentDraft, saveDraft, submitIncident } from './incidents';
import { acknowledgeInstruction, retryOutboxItem } from './orders';
import { dismissFinishedRun, finishPatrol, recordVisit, startPatrol } from './patrol';
import { refreshProfile, refreshReferenceData, refreshRun } from './profile';
import { guardApiFor } from './running';
import { removePhoto } from './report';
import { raiseSos } from './sos';
import { getGuardState, storedDrafts, storedOutbox, storedState } from './state';

const server = useDemoServer();
const GUARD = '300:0';
const pass = (milliseconds = 1000) => jest.advanceTimersByTimeAsync(milliseconds);
/** Lets the server's time pass until it is done. */
async function done<T>(work: Promise<T>): Promise<T> {
  // The work is already under way when the clock moves. Awaiting it first would wait for timers
  // that nobody advances.
  await pass(10_000);
  return work;
}
/**
 * Kept once at loading, because several tests take the position away and the next one needs it
 * back.
 */
const here = position.here;

beforeEach(() => {
  jest.useFakeTimers();
  position.here = here;
});
afterEach(async () => {
  // The engine stops first, then 400 seconds pass so that what still waits on a timer runs out.
  // Emptying the storage earlier would let such a leftover write into the next test. Only this one
  // key is emptied.
  resetGuard();
  await pass(400_000);
  await Promise.all([
    storedState(GUARD).change(() => ({})),
    storedDrafts(GUARD).change(() => null),
    storedOutbox(GUARD).change(() => []),
  ]);
  jest.useRealTimers();
  networkStatus.stop();
  network.reset();
});

async function start(user = 'guard', key = GUARD) {
  // The sign-in comes first, as the engine's requests go out under the credentials it leaves. The
  // user and the key have to belong together.
  await server.signIn(user);
  await done(startGuard(key));
}

/**
 * Both sides are changed: the server stops answering, and the phone hears from its network that it
 * is cut off. A test that sets server.offline alone leaves the phone unaware.
 */
const offline = (isOffline: boolean) => {
  server.offline = isOffline;
  network.report({ connected: !isOffline, internetReachable: !isOffline });
};
/** The control centre ends it, past this phone's own records. */
const endAtCentre = (run: string) =>
  done(guardApiFor().complete({ run, outcome: 'ABANDONED', device_ts: new Date().toISOString() }));
/**
 * Gives the parameters of each request for one task, including those that the server then refused.
 */
const told = (task: string) => server.asked(({ params }) => params.task === task).map(({ params }) => params);

test('a patrol, an incident with a photo, an order and an SOS without a network reach the server once, in their order', async () => {
  await start();
  expect(getGuardState()).toMatchObject({
    status: 'guard',
    templates: [{ mode: 'ORDERED' }, { mode: 'FREE' }, { mode: 'FREE' }],
  });
  offline(true);

  // The second template is a FREE one, so the order of its checkpoints does not matter.
  const [, template] = getGuardState().templates;
  await done(startPatrol(template!));
  for (const { id } of template!.checkpoints) {
    const { method, code } = DEMO_CODES[id]!;
    expect((await done(recordVisit(method, code)))?.checkpointName).toBeTruthy();
    await pass(10_000);
  }
  // A code of no checkpoint is recorded as well. With the two checkpoints it makes the three scans
  // that are counted at the end.
  await done(recordVisit('QR', 'https://example.com'));
  await done(finishPatrol('COMPLETED'));
  dismissFinishedRun();
  const photo = await done(importAttachment('file:///cache/photo.JPG', 'image/jpeg', 'photo.JPG'));
  expect(photo).toMatchObject({ kind: 'PHOTO', name: expect.stringMatching(/\.jpg$/) });
  const draft = { ...newIncidentDraft(), category: 'THEFT', title: 'Câbles volés', attachments: [photo] };
  await done(submitIncident(draft));
  // What the editor still saves a moment later must not take the report back.
  saveDraft(draft);
  await done(acknowledgeInstruction(getGuardState().instructions[0]!));
  const sos = await done(raiseSos());
  expect(sos).toMatchObject({ state: 'QUEUED' });
  // The score is null until the server gives it, while the phone counts the two checkpoints by
  // itself.
  expect(getGuardState()).toMatchObject({ run: null, history: [{ state: 'COMPLETED', score: null, visited_ok: 2 }] });

  // The application is closed and opened again, still without a network.
  resetGuard();
  await done(startGuard(GUARD));
  // The guard stays a guard although the profile could not be asked for: what was stored is enough
  // to go on working without a network.
  expect(getGuardState()).toMatchObject({ status: 'guard', detectCode: 'NETWORK', run: null, sos, lastSyncAt: null });
  const { outbox, ...work } = getGuardState();
  const [patrol, places] = [template!.name, template!.checkpoints.map(({ name }) => name)];
  // Ten items wait in the order of their making. The scan of the unknown code goes by its patrol's
  // name, and neither the positions nor the SOS at the end has a name.
  expect(outbox.map((item) => itemName(item, work))).toEqual([
    ...[patrol, ...places, patrol, undefined, patrol],
    ...['Câbles volés', 'Câbles volés', work.instructions[0]!.title, undefined],
  ]);
  // The photo's file has to outlast the restart, as it has not been sent. After the delivery the
  // count is zero.
  expect(keptFiles.kept.size).toBe(1);

  offline(false);
  await pass(60_000);
  expect(getGuardState()).toMatchObject({
    outbox: [],
    lastSyncAt: expect.any(Number),
    sos: { state: 'SENT', alarm_id: 'alarm-demo' },
    history: [{ state: 'COMPLETED', score: 100, anomalies: [] }],
    incidents: [{ title: 'Câbles volés' }],
    drafts: [{ state: 'SENT', attachments: [{ sent: true }] }],
  });
  expect(keptFiles.kept.size).toBe(0);
  const tasks = server.requests.filter(({ method }) => method === 'POST').map(({ params }) => params.task);
  // The SOS overtakes everything although it was raised last. The rest keeps its order, so that a
  // patrol is known before its scans and a report before its photo. Ten items need eight requests,
  // because the three scans share one.
  expect(tasks).toEqual([
    ...['guard.sos', 'patrols.start', 'patrols.visits', 'guard.positions', 'patrols.complete'],
    ...['incidents.create', 'incidents.attach', 'guard.instructions.ack'],
  ]);
  expect(JSON.parse(told('patrols.visits')[0]!.items!)).toHaveLength(3);
});

test('a full storage loses nothing while the application is open, and the guard is told', async () => {
  await start();
  await done(startPatrol(getGuardState().templates[1]!));
  offline(true);
  storage.failing = true;
  // The scan succeeds although nothing can be written: it lives in memory, and the flag and the
  // label tell the guard so.
  const recorded = await done(recordVisit('QR', 'one'));
  expect(getGuardState().isStorageFull).toBe(true);
  expect(syncLabel(getGuardState())).toMatchObject({ says: 'Not saved', after: 1 });
  offline(false);
  await pass(60_000);
  // The storage still fails at this point, so the scan can only have been sent from memory.
  expect(told('patrols.visits')[0]!.items).toContain(recorded!.visit.client_uuid);
  storage.failing = false;
  // The flag goes away with the next write that succeeds, which this second scan brings about.
  await done(recordVisit('QR', 'two'));
  expect(getGuardState().isStorageFull).toBe(false);
});

test('a patrol that ends while its start still looks for the position is told from its beginning', async () => {
  await start();
  // Without a position the start keeps looking for one, which leaves room for the end to come
  // first.
  position.here = undefined;
  const starting = startPatrol(getGuardState().templates[1]!);
  await pass(10);
  // The end is given after 10 ms, while the start is still unfinished. Both must reach the server
  // all the same, the start without coordinates.
  await finishPatrol('ABANDONED', 'Malade');
  await done(starting);
  expect(told('patrols.start')[0]).not.toHaveProperty('lat');
  expect(told('patrols.complete')).toMatchObject([{ outcome: 'ABANDONED', reason: 'Malade' }]);
  expect(getGuardState().run?.server).toMatchObject({ state: 'ABANDONED' });
});

test.each([
  ['its end alone', 'patrols.complete'],
  ['neither its start nor its end', 'patrols.'],
])('a patrol that has ended here is listed so while the server has %s, also after a restart', async (_, lost) => {
  await start();
  // The second case matches each POST whose task begins with patrols., so the start is lost too.
  // Reading the list is no POST and still works.
  server.reply(({ params, method }) => method === 'POST' && params.task!.startsWith(lost), 'Out of order', 500);
  await done(startPatrol(getGuardState().templates[1]!));
  await done(finishPatrol('COMPLETED'));
  expect(getGuardState().history).toMatchObject([{ state: 'COMPLETED' }]);
  resetGuard();
  await done(startGuard(GUARD));
  // More than one request shows that the list was read again after the restart, so the server's
  // own view did come in and did not replace the phone's.
  expect(told('patrols.mine').length).toBeGreaterThan(1);
  expect(getGuardState().history).toMatchObject([{ state: 'COMPLETED' }]);
});

test('an answer to its end that lacks the patrol takes it from no list', async () => {
  await start();
  const { template } = await done(startPatrol(getGuardState().templates[1]!));
  // The request succeeds, but the answer holds no patrol. The phone's own entry has to remain,
  // with its template.
  server.reply(({ params }) => params.task === 'patrols.complete', { success: true, data: {} });
  await done(finishPatrol('COMPLETED'));
  expect(getGuardState().history).toMatchObject([{ state: 'COMPLETED', template: { name: template.name } }]);
});

test('a patrol that the control centre has ended is over here, and a scan that was under way is still sent', async () => {
  await start();
  const { client_uuid: run } = await done(startPatrol(getGuardState().templates[1]!));
  await endAtCentre(run);
  // The missing position keeps the scan under way while the refresh brings the news that the
  // patrol is over.
  position.here = undefined;
  const scanning = recordVisit('QR', 'one');
  await done(refreshReferenceData());
  expect(getGuardState()).toMatchObject({
    run: { state: 'ABANDONED', ended_elsewhere: true, server: { state: 'ABANDONED' } },
    history: [{ state: 'ABANDONED' }],
  });
  const scan = await done(scanning);
  // The scan was made before the guard could know of the end, so it is sent although the patrol is
  // closed here.
  expect(told('patrols.visits')[0]!.items).toContain(scan!.visit.client_uuid);

  // Its end is none of the guard's, and the next patrol begins.
  await done(finishPatrol('COMPLETED'));
  // The one request is that of the control centre; finishing a patrol that has already ended adds
  // none.
  expect(told('patrols.complete')).toHaveLength(1);
  const next = await done(startPatrol(getGuardState().templates[1]!));
  expect(next.client_uuid).not.toBe(run);

  // Nobody scans or looks at a list: it is asked about from time to time.
  await endAtCentre(next.client_uuid);
  // A little over a minute passes with nothing done on the phone, which is enough for the engine
  // to ask by itself.
  await pass(70_000);
  expect(getGuardState().run).toMatchObject({ client_uuid: next.client_uuid, state: 'ABANDONED' });
});

test('an answer from before the end takes nothing back, and no restart sends an end that the guard never gave', async () => {
  await start();
  const { client_uuid: run } = await done(startPatrol(getGuardState().templates[1]!));
  // The answer to the scan is held back, so that it arrives after the news of the end although it
  // was asked for before.
  const release = server.hold(({ params }) => params.task === 'patrols.visits');
  void recordVisit('QR', 'one');
  await pass();
  void endAtCentre(run);
  await pass();
  void refreshRun();
  await pass();
  // The older answer comes in last. If the latest arrival simply won, the patrol would be shown as
  // open again.
  release();
  await pass();
  expect(getGuardState().run?.server).toMatchObject({ state: 'ABANDONED' });
  resetGuard();
  await done(startGuard(GUARD));
  // The single request is the centre's. After the restart the phone must not take the ended patrol
  // for one whose end it still has to send.
  expect(told('patrols.complete')).toHaveLength(1);
});

test('a patrol that the control centre opens again goes on here, with the scans that still wait', async () => {
  await start();
  const { client_uuid: run } = await done(startPatrol(getGuardState().templates[1]!));
  // The server's view from before the end is kept, to be given back twice: first as an outdated
  // answer, then as a real reopening.
  const active_run = getGuardState().run!.server;
  // The scan cannot be delivered, so it is still waiting when the patrol is opened again.
  server.reply(({ params }) => params.task === 'patrols.visits', 'Out of order', 500);
  await done(recordVisit('QR', 'one'));
  await endAtCentre(run);
  await done(refreshRun());
  // What was said before the end does not count.
  server.reply(({ params }) => params.task === 'guard.me', { success: true, data: { active_run } });
  await done(refreshProfile());
  // The profile alone repeats what was true before the end, and that does not open the patrol.
  expect(getGuardState().run?.state).toBe('ABANDONED');
  // Now the list of patrols has it in progress as well, and the phone goes on with the same patrol
  // and its waiting scan.
  server.reply(({ params }) => params.task === 'patrols.mine', { success: true, rows: [active_run] });
  await done(refreshProfile());
  expect(getGuardState().run).toMatchObject({ client_uuid: run, state: 'IN_PROGRESS', visits: [{ method: 'QR' }] });
});

test('a patrol that the phone had no room to store is shown again after a restart', async () => {
  await start();
  // The stored run is replaced while the engine stands still, as if the last write had not
  // succeeded. Changing it earlier would let the running engine write over it.
  const restartWith = async (run: ReturnType<typeof getGuardState>['run']) => {
    resetGuard();
    await storedState(GUARD).change((kept) => ({ ...kept, run }));
    await done(startGuard(GUARD));
  };
  offline(true);
  const run = await done(startPatrol(getGuardState().templates[1]!));
  const scan = await done(recordVisit('QR', 'some code'));
  await restartWith(null);
  const { client_uuid, started_at } = run;
  // Nothing was sent yet and the stored run is gone, so the patrol and its scan can only come from
  // the items in the outbox.
  expect(getGuardState().run).toMatchObject({ client_uuid, started_at, visits: [scan!.visit] });

  // Once it has been sent only the server knows it, while the phone shows the one before.
  offline(false);
  await pass(60_000);
  // The outbox is empty by now, and the stored run is another one that has ended. The open patrol
  // has to be found through the server.
  await restartWith({ ...run, client_uuid: 'the one before', state: 'COMPLETED', server: null });
  expect(getGuardState().run).toMatchObject({ client_uuid, state: 'IN_PROGRESS' });
});

test('an SOS that was refused can be sent again, and one that was never queued is', async () => {
  await start();
  server.reply(({ params }) => params.task === 'guard.sos', '<html>', 403);
  await done(raiseSos());
  // A page instead of an answer, with status 403, is no passing trouble: the item is DEAD and
  // waits for the guard.
  expect(getGuardState().outbox).toMatchObject([{ kind: 'sos', state: 'DEAD', lastCode: 'HTTP_403' }]);
  server.reply(({ params }) => params.task === 'guard.sos', { success: true, data: { alarm_id: 'a1' } });
  expect(await done(raiseSos())).toMatchObject({ state: 'SENT', alarm_id: 'a1' });
  // Both requests carry the same id, so raising it again repeats the first SOS and does not make a
  // second alarm.
  expect(new Set(told('guard.sos').map(({ client_uuid }) => client_uuid)).size).toBe(1);

  position.here = undefined;
  void raiseSos();
  // After 100 ms the SOS still looks for a position and is not queued. The restart has to find it
  // in the stored state and send it.
  await pass(100);
  resetGuard();
  await done(startGuard(GUARD));
  await pass(60_000);
  expect(getGuardState().sos).toMatchObject({ state: 'SENT' });
  // Two ids over the whole test, one for each SOS: the one taken up after the restart kept the id
  // with which it began.
  expect(new Set(told('guard.sos').map(({ client_uuid }) => client_uuid)).size).toBe(2);
});

test('an SOS that the control centre no longer lists is closed, and one that it never listed is not', async () => {
  await start();
  const centre = async (open_sos: unknown) => {
    server.reply(({ params }) => params.task === 'guard.me', { success: true, data: { open_sos } });
    await done(refreshProfile());
    return getGuardState().sos?.state;
  };
  await centre(null);
  await done(raiseSos());
  // The centre lists no SOS, but it had not listed this one before either, so its absence proves
  // nothing yet.
  expect(await centre(null)).toBe('SENT');
  expect(await centre({ id: 'alarm-demo', state: 'NEW', raised_at: '' })).toBe('SENT');
  // It was listed a moment ago and is missing now, which means that the centre has closed it.
  expect(await centre(null)).toBe('CLOSED');
});

test('a photo that is gone, or that a proxy finds too large, holds nothing back', async () => {
  await start();
  const photos = [
    await done(importAttachment('a', 'image/jpeg', 'a')),
    await done(importAttachment('b', 'image/png', 'b.')),
  ];
  // The file disappears before the report is sent, so its photo fails on the phone. The other one
  // fails with the proxy's answer.
  await keptFiles.remove(photos[0]!.path);
  server.reply(({ params }) => params.task === 'incidents.attach', '<html>Too large</html>', 413);
  await done(submitIncident({ ...newIncidentDraft(), category: 'OTHER', title: 'Test', attachments: photos }));
  const [gone, large] = getGuardState().outbox;
  expect([gone?.lastCode, large?.lastCode]).toEqual(['FILE_MISSING', 'HTTP_413']);
  expect(getGuardState().outbox.every(({ state }) => state === 'DEAD')).toBe(true);
  // Both photos are DEAD, but the report itself has arrived, and refused photos do not hold it
  // back.
  expect(getGuardState().drafts).toMatchObject([{ state: 'SENT' }]);
  // The photo is still there for another try.
  expect(keptFiles.kept.has(photos[1]!.path)).toBe(true);
  server.reply(({ params }) => params.task === 'incidents.attach', { success: true, data: {} });
  await done(retryOutboxItem(large!.id));
  // The photo that was too large has gone through at the second try. What remains is the one whose
  // file is missing.
  expect(getGuardState().outbox).toHaveLength(1);
});

test('a report that was refused is not called sent after a restart, and takes its photos along when it is sent again', async () => {
  await start();
  let refuses = true;
  // The variable is read at each request, so the same rule stops refusing once it is set to false.
  server.reply(({ params }) => refuses && params.task === 'incidents.create', { success: false, code: 'INVALID' });
  const attachments = [await done(importAttachment('a', 'image/jpeg', 'a.jpg'))];
  await done(submitIncident({ ...newIncidentDraft(), category: 'OTHER', title: 'Test', attachments }));
  resetGuard();
  await done(startGuard(GUARD));
  const { drafts, outbox } = getGuardState();
  expect(drafts).toMatchObject([{ state: 'QUEUED' }]);
  // The photo fails with NOT_FOUND because the server never took the report to which it belongs.
  expect(outbox).toMatchObject([{ state: 'DEAD' }, { state: 'DEAD', lastCode: 'NOT_FOUND' }]);

  refuses = false;
  // Only the photo is tried again, yet both arrive: the report has to go along, or the photo would
  // find nothing to be attached to.
  await done(retryOutboxItem(outbox[1]!.id));
  expect(getGuardState()).toMatchObject({ outbox: [], drafts: [{ state: 'SENT', attachments: [{ sent: true }] }] });
});

test('who is no guard is told so, but a hotspot takes nobody off duty', async () => {
  await start('demo', '100:0');
  expect(getGuardState()).toMatchObject({ status: 'not_guard', detectCode: 'NOT_A_GUARD' });
  await start();
  // Four answers tell nothing about the person, and the guard stays on duty with a code to show.
  // The last one is a clear refusal by the server, and it stands at the end because the rows build
  // on each other's state.
  for (const [reply, status, shown] of [
    ['<html>Sign in</html>', 200, { status: 'guard', detectCode: 'INVALID_RESPONSE' }],
    ['Too many requests', 429, { status: 'guard', detectCode: 'HTTP_429' }],
    ['Out of order', 500, { status: 'guard', detectCode: 'SERVER_ERROR' }],
    [{ success: false, code: 'SERVER_ERROR', cid: 'x1' }, 200, { status: 'guard', detectCid: 'x1' }],
    [{ success: false, code: 'TENANT_DISABLED' }, 200, { status: 'not_guard', profile: null }],
  ] as const) {
    server.reply('Patrova', reply, status);
    await done(refreshProfile());
    expect(getGuardState()).toMatchObject(shown);
  }
});

test('of two accounts that start at once the later one remains, and nothing of the other gets in', async () => {
  await server.signIn('guard');
  // All answers are held, so that both starts are under way at once and the first cannot finish
  // before the second begins.
  const release = server.hold('Patrova');
  const first = startGuard('100:0');
  const second = startGuard(GUARD);
  await pass(100);
  release();
  await done(Promise.all([first, second]));
  expect(getGuardState()).toMatchObject({ accountKey: GUARD, status: 'guard' });
  // One engine looks after it: one timer each for deliveries and positions.
  expect(jest.getTimerCount()).toBe(2);
  resetGuard();
  // A timer left behind would go on delivering for an account that has signed out.
  expect(jest.getTimerCount()).toBe(0);
});

test.each([0, 4400])(
  'a scan and a report that are under way at a sign-out, after %i ms, wait for their guard',
  async (moment) => {
    await start();
    await done(startPatrol(getGuardState().templates[1]!));
    const draft = { ...newIncidentDraft(), category: 'THEFT', title: 'Câbles volés' };
    await done(saveDraft(draft));
    // Without a position the scan and the report take longer, so the sign-out meets them at
    // different stages: at once, or after 4400 ms.
    position.here = undefined;
    void recordVisit('QR', 'one');
    void submitIncident(draft);
    await pass(moment);
    resetGuard();
    // Another account works on the same phone for a minute. It must neither send the guard's items
    // nor lose them.
    await start('dispatcher', '100:8');
    await pass(60_000);
    resetGuard();
    await start();
    await pass(60_000);
    const once = [{ acc_id: '300' }];
    // One request each, under the guard's own account number: nothing went out in the other one's
    // name, and nothing twice.
    expect([told('patrols.visits'), told('incidents.create')]).toMatchObject([once, once]);
    expect(getGuardState()).toMatchObject({ outbox: [], run: { visits: [{}] }, drafts: [{ state: 'SENT' }] });
  },
);

test('whoever changes to another account and straight back keeps the own patrols', async () => {
  await start();
  // The second start begins before the first is done, so leaving the key and coming back overlap.
  await done(Promise.all([startGuard('100:0'), startGuard(GUARD)]));
  expect(getGuardState()).toMatchObject({ accountKey: GUARD, status: 'guard' });
});

test('a hotspot that answers everything with some JSON makes nobody a guard, and takes no SOS and no patrol', async () => {
  await start();
  // Valid JSON with status 200, but without the success field. Taking it for an answer would empty
  // the lists and mark an SOS as sent that nobody received.
  server.reply('Patrova', { status: 'sign in' });
  await done(refreshReferenceData());
  expect(getGuardState().templates).toHaveLength(3);
  expect(await done(raiseSos())).toMatchObject({ state: 'QUEUED' });
  expect(getGuardState()).toMatchObject({ status: 'guard', profile: { person: { id: 'p1' } } });
  // The same answer must not turn someone into a guard either, when nothing is stored that says
  // so.
  await start('demo', '100:0');
  expect(getGuardState().status).toBe('not_guard');
});

test('a guard whose first request got no answer is asked about again', async () => {
  await server.signIn('guard');
  // Only the server is cut off here; the phone's network has not reported a loss.
  server.offline = true;
  await done(startGuard(GUARD));
  expect(getGuardState().status).toBe('not_guard');
  // The loss is reported first, so that the return is a change. The engine asks again when the
  // network comes back.
  offline(true);
  offline(false);
  await pass();
  expect(getGuardState().status).toBe('guard');
});

test('lists that were asked for before take back nothing that has been done since', async () => {
  await start();
  // The list is held with its answer from before the order was confirmed and the patrol was
  // walked.
  const release = server.hold(({ params }) => params.task === 'patrols.mine');
  const reading = refreshReferenceData();
  await pass();
  await done(acknowledgeInstruction(getGuardState().instructions[0]!));
  await done(startPatrol(getGuardState().templates[1]!));
  await done(finishPatrol('COMPLETED'));
  release();
  await done(reading);
  // The late lists know neither the confirmation nor the finished patrol, and both must still be
  // shown.
  expect(getGuardState()).toMatchObject({
    instructions: [{ acknowledged: true }, {}],
    history: [{ state: 'COMPLETED' }],
  });
});

test('a phone that cannot be read for a moment keeps the patrol and the reports', async () => {
  await start();
  await done(startPatrol(getGuardState().templates[1]!));
  saveDraft({ ...newIncidentDraft(), title: 'Porte ouverte' });
  await pass();
  resetGuard();
  // A new process knows nothing of what the last one had read.
  const [kept, drafts] = [storage.entries.get(`pv_state_${GUARD}`)!, storage.entries.get(`pv_drafts_${GUARD}`)!];
  // The stored records are copied to a key that this process has not read before, so they have to
  // come from storage and not from memory.
  const key = '300:1';
  await storage.set(`pv_state_${key}`, kept);
  await storage.set(`pv_drafts_${key}`, drafts);
  storage.failing = true;
  const starting = startGuard(key);
  await pass(500);
  // Storage fails for the first 500 ms of the start and then works. If the failure were taken for
  // an empty phone, the patrol and the draft would be gone.
  storage.failing = false;
  await done(starting);
  expect(getGuardState()).toMatchObject({ run: { state: 'IN_PROGRESS' }, drafts: [{ title: 'Porte ouverte' }] });
});

test('a report that was sent when there was no room to store that is no draft after a restart, nor has its removed photo back', async () => {
  await start();
  const attachments = [
    await importAttachment('a', 'image/jpeg', 'a.jpg'),
    await importAttachment('b', 'image/jpeg', 'b'),
  ];
  const draft = { ...newIncidentDraft(), category: 'THEFT', title: 'Câbles volés', attachments };
  await done(saveDraft(draft));
  offline(true);
  const write = storage.set;
  // Only the drafts cannot be written. The state and the outbox still can, so the phone keeps the
  // queued report beside an outdated draft.
  const writing = jest.spyOn(storage, 'set').mockImplementation(async (name, value) => {
    if (name.startsWith('pv_drafts')) throw new Error('There is no room.');
    return write(name, value);
  });
  await done(removePhoto(draft, attachments[0]!));
  await done(submitIncident(getGuardState().drafts[0]!));
  writing.mockRestore();
  resetGuard();
  const key = '300:3';
  // All three records move to a fresh key: the outdated draft is corrected by what the outbox
  // holds, so neither may be missing.
  for (const name of ['pv_state_', 'pv_drafts_', 'pv_outbox_']) {
    await storage.set(name + key, storage.entries.get(name + GUARD)!);
  }
  await done(startGuard(key));
  // The stored draft is still unsent and has both photos. The queued item shows that it was sent,
  // with the second photo alone.
  expect(getGuardState().drafts).toMatchObject([{ state: 'QUEUED', attachments: [attachments[1]] }]);
  // The network is put back so that the waiting report does not outlast the test.
  offline(false);
});

test('a network that is lost while the phone still reads the own work is known to be lost', async () => {
  networkStatus.start();
  const key = '300:2';
  const get = storage.get.bind(storage);
  const reading = jest.spyOn(storage, 'get').mockImplementation((name) => {
    // The loss comes while the outbox is being read, in the middle of the start. An engine that
    // had looked at the network before, and listened only afterwards, would miss it.
    if (name === `pv_outbox_${key}`) offline(true);
    return get(name);
  });
  await start('guard', key);
  reading.mockRestore();
  expect(getGuardState().online).toBe(false);
  offline(false);
});

test('the made-up patrols begin anew each time, and leave the own ones alone', async () => {
  await start();
  // The own patrol is ORDERED and the made-up one below is FREE, so the mode tells at the end
  // which of the two is shown.
  await done(startPatrol(getGuardState().templates[0]!));
  await done(setDemoMode(true, GUARD));
  expect(getGuardState()).toMatchObject({ demo: true, accountKey: '300:0:demo', status: 'guard', run: null });
  // The scan and the start are answered on the phone itself, which is why the outbox stays empty
  // even without a network.
  offline(true);
  await done(startPatrol(getGuardState().templates[1]!));
  await done(recordVisit('QR', 'nothing'));
  // It needs no server.
  expect(getGuardState()).toMatchObject({ outbox: [], run: { server: { state: 'IN_PROGRESS' } } });
  await done(setDemoMode(false, GUARD));
  // The own patrol was stored under its own key and comes back as it was.
  expect(getGuardState()).toMatchObject({ demo: false, run: { template: { mode: 'ORDERED' } } });
  expect(storage.entries.get('pv_demo_mode')).toBe('0');
});
