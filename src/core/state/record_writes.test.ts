import { Refused } from '../server/replies';
import { NothingSent, RequestFailed } from '../server/wire';
import { conflictsOver, withChanges } from './merging';
import { changeRecord, recordMaker, removeRecord } from './record_writes';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const lost = () => Promise.reject(new RequestFailed('Connection error'));

interface Rule {
  name: string;
  action: number;
  vehicles: number[];
  days: boolean[];
  unit: string;
  limit: number;
  groups: string;
  to: string;
}
const WAS: Rule = {
  name: 'Night',
  action: 1,
  vehicles: [1, 2, 3],
  days: [true, true, false],
  unit: 'km/h',
  limit: 80,
  groups: '1,2,3,',
  to: 'anna@x.cm\nben@x.cm',
};
const lists = ['groups', 'to'] as const;
const together = [{ kinds: ['unit'], fields: ['limit'] }] as const;

test.each<[string, Partial<Rule>, Partial<Rule>, Partial<Rule>]>([
  ['what only a colleague has changed stays', { name: 'Nights' }, { action: 0 }, { name: 'Nights', action: 0 }],
  ['of the same field the own choice goes', { name: 'Nights' }, { name: 'Dark' }, { name: 'Nights' }],
  ['of a list both additions and removals', { vehicles: [2, 3, 4] }, { vehicles: [1, 2, 5] }, { vehicles: [2, 5, 4] }],
  ['of a week each day', { days: [false, true, false] }, { days: [true, true, true] }, { days: [false, true, true] }],
  ['a limit keeps the unit that it was typed for', { limit: 90 }, { unit: 'mph', limit: 50 }, { limit: 90 }],
  ['and a unit its limit', { unit: 'mph' }, { limit: 60 }, { unit: 'mph' }],
  [
    'what goes together is left alone together',
    { action: 0 },
    { unit: 'mph', limit: 50 },
    { action: 0, unit: 'mph', limit: 50 },
  ],
  ['ids keep the form’s way of writing', { groups: '1,2,3,4,' }, { groups: '1,2,3' }, { groups: '1,2,3,4,' }],
  ['a list that a colleague has emptied', { vehicles: [1, 2, 3, 4] }, { vehicles: undefined }, { vehicles: [4] }],
  ['a list in a text likewise', { groups: '1,2,3,4,' }, { groups: undefined }, { groups: '4,' }],
  ['of ids in a text too', { groups: '2,3,4,' }, { groups: '1,2,5,' }, { groups: '2,5,4,' }],
  ['of addresses too', { to: 'anna@x.cm\nben@x.cm\ncarl@x.cm' }, { to: 'ben@x.cm' }, { to: 'ben@x.cm, carl@x.cm' }],
  ['a text is no list, whatever it looks like', { name: 'p@1, 2@b' }, { name: 'p@1, 3@b' }, { name: 'p@1, 2@b' }],
])('%s', (_, mine, theirs, result) => {
  const edited = { ...WAS, ...mine };
  expect(withChanges({ was: WAS, edited, now: { ...WAS, ...theirs }, together, lists })).toEqual({ ...WAS, ...result });
});

describe('a change', () => {
  let stored: Rule | null;
  const read = async () => stored;
  beforeEach(() => (stored = { ...WAS }));

  test('whose answer was lost has worked if the record is as it was sent', async () => {
    const send = async (record: Rule) => {
      stored = { ...record, name: record.name.trim() };
      await lost();
    };
    await expect(
      changeRecord({ of: 'rule', was: WAS, edited: { ...WAS, name: 'Dark ', action: 0 }, read, send }),
    ).resolves.toMatchObject({
      action: 0,
    });
    for (const mine of [{ action: 2 }, { name: 'dark' }]) {
      const edited = { ...stored!, ...mine };
      await expect(changeRecord({ of: 'rule', was: stored!, edited, read, send: lost })).rejects.toThrow(RequestFailed);
    }
  });

  test('sends nothing while the record cannot be read, or is gone', async () => {
    const send = jest.fn();
    const hangs = changeRecord({ of: 'rule', was: WAS, edited: WAS, read: () => new Promise<Rule>(() => {}), send });
    const failure = expect(hangs).rejects.toThrow(NothingSent);
    await jest.advanceTimersByTimeAsync(30_000);
    await failure;
    await expect(changeRecord({ of: 'rule', was: WAS, edited: WAS, read: lost, send })).rejects.toThrow(NothingSent);
    stored = null;
    await expect(changeRecord({ of: 'rule', was: WAS, edited: WAS, read, send })).rejects.toThrow(Refused);
    expect(send).not.toHaveBeenCalled();
  });

  test('begins with what the one before has made, also where that ends badly or never', async () => {
    const late = async (record: Rule) => {
      await new Promise((done) => setTimeout(done, 6000));
      stored = record;
    };
    const off = changeRecord({ of: 'rule', was: WAS, edited: { ...WAS, action: 0 }, read, send: late });
    const named = changeRecord({ of: 'rule', was: WAS, edited: { ...WAS, name: 'Dark' }, read, send: late });
    await jest.advanceTimersByTimeAsync(12_000);
    await Promise.all([off, named]);
    expect(stored).toEqual({ ...WAS, action: 0, name: 'Dark' });

    const change = { of: 'rule', was: WAS, edited: { ...WAS, limit: 90 }, read };
    void changeRecord({ ...change, send: () => new Promise(() => {}) });
    const last = changeRecord({ ...change, send: late });
    await jest.advanceTimersByTimeAsync(160_000);
    expect((await last).limit).toBe(90);
  });

  test('taken back after a try without an answer is one too', async () => {
    const mistaken = { ...WAS, action: 0, vehicles: [1, 2, 4], groups: '1,2,4,', days: [true, false, false] };
    const sent = new Map<string, unknown[]>();
    const arrivesLate = async (record: Rule) => {
      setTimeout(() => (stored = record), 1000);
      await lost();
    };
    await changeRecord({ of: 'rule', was: WAS, edited: mistaken, read, send: arrivesLate, sent, lists }).catch(
      () => {},
    );
    await jest.advanceTimersByTimeAsync(1000);
    const send = jest.fn();
    await changeRecord({ of: 'rule', was: WAS, edited: WAS, read, send, sent, lists });
    expect(send.mock.calls[0][0]).toEqual(WAS);
  });
});

test('the user decides over what can’t be merged, once for each news of a colleague', () => {
  const isConflict = conflictsOver(['a']);
  expect(isConflict(['a'], ['a', 'b'])).toBe(false);
  expect(isConflict(['a', 'c'], ['a'])).toBe(false);
  expect(isConflict(['a', 'c'], ['a', 'b'])).toBe(true);
  expect(isConflict(['a', 'd'], ['a', 'b'])).toBe(false);
  // What he finds is his own, whose answer was lost.
  expect(isConflict(['a', 'e'], ['a', 'd'])).toBe(false);
  expect(isConflict(['a', 'e'], ['a', 'z'])).toBe(true);
});

describe('a new record', () => {
  const MINE = { name: 'Fuel', amount: 5000 };
  let rows: ({ id: number } & typeof MINE)[];
  const list = async () => rows;
  const update = jest.fn();
  beforeEach(() => {
    rows = [{ id: 1, ...MINE }];
    update.mockClear();
  });

  test.each([
    ['a form over its list', true],
    ['a form that has to read it first', false],
  ])('is made once, though its answer was lost: %s', async (_, isKnown) => {
    const make = recordMaker(list, isKnown ? rows : undefined);
    const arrives = async () => {
      rows = [...rows, { id: 2, ...MINE }];
      await lost();
    };
    await make(MINE, arrives, update);
    expect(rows).toHaveLength(2);
  });

  test('that came late gets what was typed since, in place of a second one', async () => {
    const make = recordMaker(list, rows);
    await expect(make(MINE, lost, update)).rejects.toThrow(RequestFailed);
    rows = [...rows, { id: 2, ...MINE }];
    const create = jest.fn();
    await make({ ...MINE, amount: 6000 }, create, update);
    expect([create.mock.calls, update.mock.calls]).toEqual([[], [[{ id: 2, name: 'Fuel', amount: 6000 }]]]);
  });
});

test('a deletion ends when the record is gone, whatever was answered', async () => {
  const refused = () => Promise.reject(new Refused('_NOT_FOUND_'));
  await expect(removeRecord(refused, async () => false)).resolves.toBeUndefined();
  await expect(removeRecord(lost, async () => false)).resolves.toBeUndefined();
  await expect(removeRecord(refused, async () => true)).rejects.toThrow('_NOT_FOUND_');
  await expect(removeRecord(lost, lost)).rejects.toThrow('Connection error');
});
