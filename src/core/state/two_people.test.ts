/**
 * Two people change, make and delete the same records, over a line that loses and delays, on a server that writes as it
 * likes. Whatever happens: nothing that somebody has done is undone unasked, nothing is there twice, and what is told holds.
 */
import { secureStore } from '@/platform/secure_store/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { badLine, dice, rewritten } from '../bad_line';
import { ask, askOnce } from '../server/ask';
import { tokenStorage } from '../server/credentials';
import { fields, number, optionalText, rows, text } from '../server/read';
import { answered, carriedOut } from '../server/replies';
import { NothingSent, setWire } from '../server/wire';
import { changeRecord, recordMaker, removeRecord } from './record_writes';
import { agreeing, agreeToUndo } from './write';

const HISTORIES = 400;
const FIELDS = ['name', 'kind', 'limit', 'groups', 'shared'] as const;
type Field = (typeof FIELDS)[number];
type Rule = { id: number } & ReturnType<typeof readFields>;
const readFields = fields({
  name: text,
  /** What the limit is of, such as km/h or minutes. */
  kind: text,
  limit: number,
  /** A text with a comma after each id. */
  groups: text,
  shared: optionalText,
});

const TOGETHER = [{ kinds: ['kind'], fields: ['limit'] }] as const;
/** After this somebody who waits isn't kept waiting until it is known whether the record is there. */
const GONE = 'No such record';
const ME = { token: 'T', accountId: 100, subId: 0 };

let by: ReturnType<typeof dice>;
let serial: number;
let stored: Map<number, Rule>;
/** Changes of mine that have reached the server, and those of them that went out under the next account. */
let arrived: number;
let strange: number;
/** Something went wrong on the line, be it only one answer. */
let isFaulty: boolean;
/** What the colleague has done since my form opened, and whether my change was on its way already. */
let theirs: { name: Field; value: unknown; isAfter: boolean }[];
let isOut: boolean;
/** What he has ever changed. */
let his: Set<Field>;

const fresh = {
  name: () => `Name ${++serial}`,
  kind: () => `kind ${++serial}`,
  limit: () => ++serial,
  groups: (last: unknown) =>
    `${String(last ?? '').replace(by.any([/^\d+,/, /^11,|12,/g, '']), '')}${by.any(['', `${++serial},`])}`,
  shared: () => (by.random() < 0.5 ? '' : `account ${++serial}`),
};

/** What he had done before may be replaced by my own choice of the same. */
function goOut() {
  isOut = false;
  theirs = theirs.map((one) => ({ ...one, isAfter: false }));
}

/** He has a good line, and is done at once. */
function colleague() {
  const row = stored.get(1);
  if (!row || by.random() < 0.5) return;
  for (const name of by.any([['name'], ['kind', 'limit'], ['limit'], ['groups'], ['shared']] as const)) {
    const value = fresh[name](row[name]);
    Object.assign(row, { [name]: value });
    theirs.push({ name, value, isAfter: isOut });
    his.add(name);
  }
}

function serve(params: URLSearchParams): unknown {
  const { task, id, ...given } = Object.fromEntries(params);
  if (task === 'list') return { rows: [...stored.values()] };
  arrived += 1;
  if (params.get('acc_id') !== '100') strange += 1;
  const row = readFields(given);
  if (task === 'new') stored.set(++serial, { id: serial, ...row });
  else if (task === 'delete') return { success: stored.delete(Number(id)), msg: GONE };
  // A kind is chosen once.
  else if (task === 'correct') stored.set(Number(id), { id: Number(id), ...row, kind: stored.get(Number(id))!.kind });
  else stored.set(Number(id), { id: Number(id), ...stored.get(Number(id)), ...row });
  return { success: true };
}

const read = async () =>
  rows(answered(await ask({ task: 'list' }))).map((row) => ({ id: number(row.id), ...readFields(row) }));
const find = async () => (await read()).find(({ id }) => id === 1);
const sendOnce = async (task: string, rule: Partial<Rule>) => carriedOut(await askOnce({ task, ...rule }));
const sendFields = async (task: string, rule: Partial<Rule>) => carriedOut(await ask({ task, ...rule }));

beforeEach(() => {
  storage.reset();
  secureStore.reset();
  jest.useFakeTimers();
});
afterEach(() => {
  setWire(undefined);
  jest.useRealTimers();
});

function begin(history: number) {
  by = dice(history);
  serial = 100;
  arrived = strange = 0;
  theirs = [];
  isOut = false;
  his = new Set();
  stored = new Map([[1, { id: 1, name: 'Night', kind: 'km/h', limit: 80, groups: '11,12,', shared: 'account 7' }]]);
  tokenStorage.updateCache(ME);
  const server = {
    clearCookies: () => undefined,
    send: async ({ url }: { url: string }) => {
      const body = JSON.stringify(rewritten(serve(new URL(url).searchParams), by));
      return { status: 200, headers: {}, body };
    },
  };
  const isChange = (address: string) => !address.includes('task=list');
  const between = () => {
    isOut = true;
    colleague();
  };
  setWire(badLine(server, { dice: by, isChange, between, onFault: () => (isFaulty = true) }));
}

/** What is told, after whatever is still under way has come to its end, too. */
async function outcome(begin: () => Promise<unknown>) {
  let told = '';
  isFaulty = false;
  const isLeaving = by.random() < 0.05;
  void begin().then(
    () => (told = 'done'),
    (failure: Error) => (told = failure instanceof NothingSent ? 'nothing sent' : failure.message),
  );
  if (isLeaving) {
    await jest.advanceTimersByTimeAsync(by.random() * 20_000);
    tokenStorage.updateCache({ ...ME, accountId: 200 });
  }
  while (!told) await jest.advanceTimersByTimeAsync(1000);
  await jest.advanceTimersByTimeAsync(70_000);
  expect(strange).toBe(0);
  if (isLeaving) return 'left';
  // However slow the line is.
  if (!isFaulty && told !== 'No' && told !== GONE) expect(told).toBe('done');
  return told;
}

const idsIn = (value: unknown) =>
  String(value ?? '')
    .split(',')
    .filter(Boolean);

test('a change undoes nobody’s work, and has worked where that is told', async () => {
  /** Where my own was taken for his. */
  const mistaken: number[] = [];
  for (let history = 1; history <= HISTORIES; history++) {
    begin(history);
    const was: Rule = { ...stored.get(1)! };
    let edited = was;
    const sent = new Map<string, unknown[]>();
    colleague();
    for (let press = 0, told = ''; press < 4 && told !== 'done' && told !== 'left'; press++) {
      const name = by.any(FIELDS);
      // Sometimes he takes back what he has typed.
      edited = { ...edited, [name]: by.random() < 0.2 ? was[name] : fresh[name](was[name]) };
      const touched = new Set(FIELDS.filter((field) => edited[field] !== was[field] || sent.has(field)));
      goOut();
      const before = arrived;
      const answer = async () => {
        if (!his.has('kind') && !his.has('limit')) mistaken.push(history);
        if (by.random() < 0.3) throw new Error('No');
        // He has agreed to what is there, and to nothing that comes while he thinks.
        theirs = theirs.filter(({ name: field }) => field !== 'kind' && field !== 'limit');
        goOut();
        colleague();
      };
      const store = () =>
        agreeing(answer, (agree) =>
          changeRecord<Rule>({
            of: 'rule',
            was,
            edited,
            sent,
            read: find,
            lists: ['groups'],
            together: TOGETHER,
            undo: agreeToUndo(agree, (key) => key ?? '', was.name),
            send(rule, _, found) {
              if (FIELDS.some((field) => field !== 'groups' && (found[field] ?? '') !== was[field] && !his.has(field)))
                mistaken.push(history);
              return sendFields('update', rule);
            },
          }),
        );
      told = await outcome(store);
      if (told === 'No' || told === 'nothing sent') expect([history, told, arrived]).toEqual([history, told, before]);

      const now = stored.get(1)!;
      for (const field of FIELDS) {
        const last = theirs.findLast((one) => one.name === field);
        if (field === 'groups' && touched.has(field)) {
          if (!last || told !== 'done' || press > 0) continue;
          const [first, his, both] = [was.groups, last.value, now.groups].map(idsIn) as [string[], string[], string[]];
          // Whatever I have added and taken away, what he has is there.
          const changed = [...first, ...his].filter((id) => first.includes(id) !== his.includes(id));
          expect([history, changed.filter((id) => his.includes(id) !== both.includes(id))]).toEqual([history, []]);
        } else if (last && (last.isAfter || !touched.has(field))) {
          expect([history, press, field, now[field] ?? '']).toEqual([history, press, field, last.value]);
        } else if (told === 'done' && touched.has(field)) {
          expect([history, press, field, now[field] ?? '']).toEqual([history, press, field, edited[field]]);
        }
      }
    }
  }
  expect(mistaken).toEqual([]);
}, 60_000);

const contentOf = ({ name, kind, limit }: Partial<Rule>) => [name, kind, limit].join();

test('a new record is made once, as it was typed last', async () => {
  for (let history = 1; history <= HISTORIES; history++) {
    begin(history);
    const make = recordMaker(read, by.random() < 0.5 ? [{ id: 1 }] : undefined, ['kind']);
    const typed = new Set<string>();
    const kinds = new Set<string>();
    let rule = { name: fresh.name(), kind: fresh.kind(), limit: fresh.limit(), groups: '', shared: '' };
    // A form in which something was typed during the save stays open after it.
    for (let press = 0, told = ''; press < 4 && told !== 'left'; press++) {
      typed.add(contentOf(rule));
      kinds.add(rule.kind);
      const create = (created: Partial<Rule>) => sendOnce('new', created);
      told = await outcome(() => make(rule, create, (late) => sendFields('correct', late)));

      const made = [...stored.values()].filter(({ id }) => id !== 1);
      const contents = made.map(contentOf);
      // Under another kind it is another record, and the first one stays.
      expect([history, press, made.length]).toEqual([history, press, new Set(made.map(({ kind }) => kind)).size]);
      expect([history, press, contents.filter((one) => !typed.has(one))]).toEqual([history, press, []]);
      if (told === 'done') expect(contents).toContain(contentOf(rule));
      if (by.random() < 0.5) rule = { ...rule, [by.any(['name', 'limit'])]: ++serial };
      else if (by.random() < 0.2) rule = { ...rule, kind: fresh.kind() };
    }
  }
}, 60_000);

test('a record is gone where that is told', async () => {
  for (let history = 1; history <= HISTORIES; history++) {
    begin(history);
    if (by.random() < 0.2) stored.delete(1);
    for (let press = 0, told = ''; press < 3 && told !== 'done' && told !== 'left'; press++) {
      told = await outcome(() => removeRecord(() => sendFields('delete', { id: 1 }), find));
      if (told === 'done') expect([history, stored.has(1)]).toEqual([history, false]);
    }
  }
}, 60_000);
