/** The application is closed in the middle of a night's work, at each of its writes in turn, and opened again. */
import { CREDENTIAL_KEYS as KEYS, tokenStorage } from '@/core/server/credentials';
import { currentWire, type Wire } from '@/core/server/wire';
import { useDemoServer } from '@/core/testing';

import { TEMPLATES } from '../demonstration/data';

// Every phone that is opened makes ids of its own.
jest.mock('@/platform/random', () => ({ randomBytes: jest.requireActual('node:crypto').randomBytes }));

const server = useDemoServer();
const GUARD = '300:0';
const pass = (milliseconds: number) => jest.advanceTimersByTimeAsync(milliseconds);
const never = () => new Promise<never>(() => {});

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** The application as it starts from what the phone has kept. After so many writes it is closed: nothing gets in or out. */
async function openPhone(kept: ReadonlyMap<string, string>, closesAfter = Infinity) {
  const wire = currentWire();
  const [token, accountId, subId] = [KEYS.TOKEN, KEYS.ACC_ID, KEYS.SUB_ID].map(tokenStorage.syncGet);
  let writes = 0;
  const isClosed = () => writes >= closesAfter;
  const load = async () => {
    const { storage } = await import('@/platform/storage/index.fake');
    for (const [key, value] of kept) storage.entries.set(key, value);
    storage.set = async (key, value) => {
      if (isClosed()) return never();
      storage.entries.set(key, value);
      writes++;
    };
    const { RequestFailed, setWire } = await import('@/core/server/wire');
    const fail = ({ message }: Error) => {
      // The server's own is another class than the one that this phone knows.
      throw new RequestFailed(message);
    };
    const send: Wire['send'] = async (request) => {
      const reply = isClosed() ? await never() : await wire.send(request).catch(fail);
      return isClosed() ? never() : reply;
    };
    setWire({ ...wire, send });
    const { tokenStorage: credentials } = await import('@/core/server/credentials');
    credentials.updateCache({ token: token!, accountId: Number(accountId), subId: Number(subId) });
    return {
      isClosed,
      close: () => void (closesAfter = 0),
      kept: storage.entries,
      ...(await import('./engine')),
      ...(await import('./state')),
      ...(await import('./patrol')),
      ...(await import('./incidents')),
      ...(await import('./sos')),
    };
  };
  let phone: Awaited<ReturnType<typeof load>>;
  await jest.isolateModulesAsync(async () => void (phone = await load()));
  return phone!;
}
type Phone = Awaited<ReturnType<typeof openPhone>>;

/** Tells what the guard has seen recorded, by the ids that the server must learn. */
async function work(phone: Phone, isOffline: boolean, recorded: string[]) {
  await phone.startGuard(GUARD);
  await new Promise((done) => setTimeout(done, 1000));
  server.offline = isOffline;
  const run = await phone.startPatrol(TEMPLATES[1]!);
  recorded.push(run.client_uuid);
  for (const code of ['one', 'two']) {
    const visit = await phone.recordVisit('QR', code);
    recorded.push(visit!.visit.client_uuid);
  }
  const sos = await phone.raiseSos();
  recorded.push(sos!.client_uuid);
  const draft = { ...phone.newIncidentDraft(), category: 'THEFT', title: 'Câbles volés' };
  await phone.submitIncident(draft);
  recorded.push(draft.client_uuid);
  await phone.finishPatrol('COMPLETED');
  recorded.push(`${run.client_uuid} COMPLETED`);
  phone.dismissFinishedRun();
}

/** The ids of all that the server was told. */
const told = () => [
  ...visited(),
  ...server
    .asked(({ method }) => method === 'POST')
    .map(({ params }) =>
      params.task === 'patrols.complete' ? `${params.run} ${params.outcome}` : (params.client_uuid ?? ''),
    ),
];
const visited = () =>
  server
    .asked(({ params }) => params.task === 'patrols.visits')
    .flatMap(({ params }) => (JSON.parse(params.items!) as { client_uuid: string }[]).map(uuidOf));
const uuidOf = ({ client_uuid }: { client_uuid: string }) => client_uuid;

test.each([
  ['with a network', false],
  ['without one', true],
])('whenever the application is closed, %s, all that was recorded reaches the server', async (_, isOffline) => {
  let isWhole = false;
  for (let writes = 1; !isWhole; writes++) {
    await server.signIn('guard');
    server.requests.length = 0;
    const recorded: string[] = [];
    const first = await openPhone(new Map(), writes);
    void work(first, isOffline, recorded);
    await pass(60_000);
    isWhole = !first.isClosed();
    first.close();

    server.offline = false;
    const second = await openPhone(first.kept);
    void second.startGuard(GUARD);
    await pass(60_000);
    expect([writes, told()]).toEqual([writes, expect.arrayContaining(recorded)]);
    const { outbox, run, sos, drafts } = second.getGuardState();
    // Nothing on the phone waits for what will never come.
    expect([writes, outbox, sos?.state ?? 'SENT']).toEqual([writes, [], 'SENT']);
    expect(drafts.filter(({ state }) => state === 'QUEUED')).toEqual([]);
    expect(run?.visits.filter((visit) => !visit.server) ?? []).toEqual([]);
    // Whoever does not see a scan makes it again, and is told that it is a repeat.
    const shown = run?.visits.map(uuidOf) ?? visited();
    expect([writes, shown]).toEqual([writes, expect.arrayContaining(visited())]);

    void second.finishPatrol('ABANDONED', 'The next night begins anew.');
    await pass(10_000);
    second.close();
    second.resetGuard();
    first.resetGuard();
  }
});
