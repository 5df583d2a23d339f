import { storedRecord } from '@/core/state/stored_record';
import { storage } from '@/platform/storage/index.fake';

import { failed, MAX_TRANSIENT_ATTEMPTS_BEFORE_DEAD, Outbox, readOutbox, type DeliveryResult } from './outbox';

const ok: DeliveryResult = { ok: true, data: null };
const fresh = (key = 'outbox') => storedRecord(key, { read: readOutbox, missing: [] });

function make(sender: (ids: string[]) => DeliveryResult[] | Promise<DeliveryResult[]>, key?: string) {
  const clock = { now: 1_000_000 };
  const sent: string[] = [];
  const delivered: string[] = [];
  const outbox = new Outbox({
    stored: fresh(key),
    now: () => clock.now,
    async sender(batch) {
      const ids = batch.map(({ id }) => id);
      sent.push(ids.join('+'));
      return sender(ids);
    },
    onDelivered: ({ id }) => void delivered.push(id),
  });
  const queue = async (...items: string[]) => {
    for (const item of items) await outbox.enqueue(KINDS[item[0]!] ?? 'other', item, {});
  };
  const waiting = () => outbox.snapshot().map(({ id, state }) => (state === 'DEAD' ? `${id}!` : id));
  return { clock, sent, delivered, outbox, queue, waiting };
}
const KINDS: Record<string, string> = { s: 'sos', v: 'patrol_visit', p: 'patrol_start' };

beforeEach(() => storage.reset());

test('an SOS goes first, visits go together, and the rest keeps its order', async () => {
  const { sent, queue, outbox, delivered } = make((ids) => ids.map(() => ok));
  await queue('p1', 'v1', 's1', 'v2', 'v2', 'p2', 'v3', 's2');
  await outbox.flush();
  expect(sent).toEqual(['s1', 's2', 'p1', 'v1+v2', 'p2', 'v3']);
  expect(delivered).toHaveLength(7);
  expect(storage.entries.get('outbox')).toBe('[]');
});

test('a failure holds back all but an SOS, for ever longer', async () => {
  const { clock, sent, queue, outbox, waiting } = make((ids) =>
    ids.map((id) => (id === 'p1' ? failed('NETWORK', 'No') : ok)),
  );
  await queue('p1', 'v1');
  for (let attempt = 0; attempt < 8; attempt++) {
    await outbox.flush();
    const wait = outbox.snapshot()[0]!.nextAttemptAt - clock.now;
    expect(wait).toBe(Math.min(5000 * 2 ** attempt, 300_000));
    clock.now += wait - 1;
    await queue(`s${attempt}`);
    await outbox.flush();
    clock.now += 1;
  }
  expect(sent.filter((batch) => batch === 'p1')).toHaveLength(8);
  expect(waiting()).toEqual(['p1', 'v1']);
  // The phone's clock was a day ahead, and is set right: nothing waits for that day.
  clock.now -= 86_400_000;
  await outbox.flush();
  expect(sent.filter((batch) => batch === 'p1')).toHaveLength(9);
});

test('an SOS is tried again every half minute at least', async () => {
  const { clock, sent, queue, outbox } = make((ids) => ids.map(() => failed('NETWORK', 'No')));
  await queue('s1');
  for (let minute = 0; minute < 20; minute++) {
    await outbox.flush();
    clock.now += 30_000;
  }
  expect(sent).toHaveLength(20);
  // Nor does it wait for as long as the phone's clock has just been set back.
  await outbox.flush();
  clock.now -= 120_000;
  await outbox.flush();
  expect(sent).toHaveLength(22);
});

test('what the server refuses lets the rest pass, and goes again from its old place when the guard says so', async () => {
  let refuses = true;
  const { sent, queue, outbox, waiting } = make((ids) =>
    ids.map((id) => (refuses && id === 'v1' ? failed('REJECTED', 'No', false) : ok)),
  );
  await queue('v1', 'v2', 'p1');
  await outbox.flush();
  expect(waiting()).toEqual(['v1!']);
  refuses = false;
  await queue('p2');
  await outbox.retry('v1');
  await outbox.flush();
  expect(sent.slice(-2)).toEqual(['v1', 'p2']);
});

test('a start that was refused holds back its own patrol and nothing else', async () => {
  let refuses = true;
  const { sent, queue, outbox } = make((ids) =>
    ids.map((id) => (refuses && id === 'p1' ? failed('TEMPLATE_GONE', 'No', false) : ok)),
  );
  await queue('p1');
  for (const [kind, id, run] of [
    ['patrol_visit', 'v1', 'p1'],
    ['patrol_complete', 'end1', 'p1'],
    ['incident_create', 'report', 'p1'],
    ['patrol_visit', 'v2', 'p2'],
  ] as const) {
    await outbox.enqueue(kind, id, { run });
  }
  await outbox.flush();
  expect(sent).toEqual(['p1', 'report', 'v2']);
  refuses = false;
  await outbox.retry('p1');
  await outbox.flush();
  expect(sent.slice(3)).toEqual(['p1', 'v1', 'end1']);
});

test.each([
  ['start', 'NETWORK', []],
  ['start', 'HTTP_429', ['report', 'photo']],
  ['scan', 'HTTP_429', ['report on patrol', 'report', 'photo']],
  ['scan', 'RUN_NOT_FOUND', ['report on patrol', 'next patrol', 'report', 'photo']],
  ['report', 'INVALID_RESPONSE', []],
])('behind a %s that fails with %s goes only what does not need it', async (id, code, behind) => {
  const { sent, outbox } = make((ids) => ids.map((one) => (one === id ? failed(code, 'No') : ok)));
  for (const [kind, item, payload] of [
    ['patrol_start', 'start', {}],
    ['patrol_visit', 'scan', { run: 'start' }],
    ['incident_create', 'report on patrol', { run: 'start' }],
    ['patrol_start', 'next patrol', {}],
    ['incident_create', 'report', {}],
    ['incident_attach', 'photo', { incident: 'report' }],
  ] as const) {
    await outbox.enqueue(kind, item, payload);
  }
  await outbox.flush();
  expect(sent.slice(sent.indexOf(id) + 1)).toEqual(behind);
});

test('a patrol that the server never hears of is given up', async () => {
  const { clock, queue, outbox, waiting } = make((ids) => ids.map(() => failed('RUN_NOT_FOUND', 'No')));
  await queue('v1');
  for (let attempt = 0; attempt < MAX_TRANSIENT_ATTEMPTS_BEFORE_DEAD.RUN_NOT_FOUND!; attempt++) {
    expect(waiting()).toEqual(['v1']);
    await outbox.flush();
    clock.now += 300_000;
  }
  expect(waiting()).toEqual(['v1!']);
});

test('an SOS goes out beside a photo that hangs', async () => {
  let release = () => {};
  const { sent, queue, outbox } = make((ids) =>
    ids[0] === 'photo' ? new Promise((done) => (release = () => done([ok]))) : [ok],
  );
  await queue('photo', 'p1');
  const pass = outbox.flush();
  await queue('s1');
  await outbox.flushUrgent();
  expect(sent).toEqual(['photo', 's1']);
  release();
  await pass;
  expect(sent).toEqual(['photo', 's1', 'p1']);
});

test('what was queued before the phone could be read joins what it had kept', async () => {
  const first = make(() => [ok]);
  await first.queue('p1');
  storage.failing = true;
  const { queue, outbox, waiting } = make((ids) => ids.map(() => ok));
  await queue('p2');
  expect(waiting()).toEqual(['p2']);
  storage.failing = false;
  await outbox.load();
  expect(waiting()).toEqual(['p1', 'p2']);
});

/** The same run every time. */
function dice(seed: number) {
  return (sides: number) => {
    seed = (seed * 1_103_515_245 + 12_345) % 2 ** 31;
    return Math.floor((seed / 2 ** 31) * sides);
  };
}

test('10,000 faults lose nothing, store nothing twice and keep patrols in their order', async () => {
  const roll = dice(7);
  const clock = { now: 0 };
  /** What the servers hold of each account, in the order in which it came. */
  const held: Record<string, string[]> = { a: [], b: [] };
  const queued: Record<string, string[]> = { a: [], b: [] };
  let faults = 0;
  let repeats = 0;
  let account = 'a';
  let uploading = false;
  let restart = false;

  const open = (name: string) =>
    new Outbox({
      stored: fresh(name),
      now: () => clock.now,
      async sender(batch) {
        if (batch[0]?.kind === 'incident_attach') uploading = true;
        const fault = faults < 10_000 ? roll(7) : 6;
        if (fault < 6) faults++;
        await Promise.resolve();
        uploading = false;
        // Before the server has it: no network, or the application is closed.
        if (fault < 2) {
          restart = fault === 1;
          throw new Error('No reply came.');
        }
        for (const { id } of batch) {
          if (held[name]!.includes(id)) repeats++;
          else held[name]!.push(id);
        }
        // After it: the reply is lost, is nonsense, or finds the application closed.
        if (fault === 2) throw new Error('No reply came.');
        if (fault === 3) return [];
        if (fault === 4) return batch.map(() => failed('INVALID_RESPONSE', 'Nonsense'));
        restart = fault === 5;
        return batch.map(() => ok);
      },
    });

  let outbox = open(account);
  const kinds = ['patrol_start', 'patrol_visit', 'patrol_visit', 'incident_create', 'incident_attach', 'sos'];
  for (let step = 0; faults < 10_000 || outbox.snapshot().length > 0 || account === 'a'; step++) {
    if (faults < 10_000 && queued[account]!.length - held[account]!.length < 20) {
      const kind = kinds[roll(kinds.length)]!;
      const id = `${kind} ${step}`;
      await outbox.enqueue(kind, id, {});
      queued[account]!.push(id);
    }
    const pass = outbox.flush();
    if (uploading) await outbox.flushUrgent();
    if (restart) outbox.end();
    await pass;
    const changes = faults < 10_000 ? roll(20) === 0 : outbox.snapshot().length === 0;
    if (restart || changes) {
      outbox.end();
      if (changes) account = account === 'a' ? 'b' : 'a';
      outbox = open(account);
      await outbox.load();
      restart = false;
    }
    clock.now += roll(400_000);
  }

  const isOfPatrol = (id: string) => id.startsWith('patrol');
  for (const name of ['a', 'b']) {
    expect([...held[name]!].sort()).toEqual([...queued[name]!].sort());
    expect(held[name]!.filter(isOfPatrol)).toEqual(queued[name]!.filter(isOfPatrol));
  }
  expect(faults).toBe(10_000);
  expect(repeats).toBeGreaterThan(1000);
});
