/*
 * Tests the store against a demo server and a fake storage: what it keeps for use without a
 * network, which late answers it drops, how it reports a refusal and how it reads long lists in
 * pages. Before each test a user signs in and two days get one alarm each, told apart by their
 * date alone. Tests that read the storage first let pending work settle.
 */
import { Refused } from '@/core/server/replies';
import { useDemoServer } from '@/core/testing';
import { formatDate } from '@/core/time/days';
import { storage } from '@/platform/storage/index.fake';

import { AlertsStore, type AlertsQuery } from './alerts_store';

const server = useDemoServer();

const day = (ago: number) => formatDate(new Date(Date.now() - ago * 86_400_000));
const yesterday = { from: day(1), to: day(1), codes: '' };
const before = { from: day(2), to: day(2), codes: '' };
/**
 * Lets work that show() does not wait for, such as writing to storage, come to its end. It needs
 * real timers: with fake ones it would wait until somebody advances them.
 */
const settled = () => new Promise((done) => setTimeout(done, 0));

const alarm = (dat: string) => ({ aid: 301, vindex: 12, tag: 'LT 12', dat });
const answer = (dat: string) =>
  server.reply(({ params }) => params.frm === 'AlarmPreview' && params.date1 === dat, { rows: [alarm(dat)] });

/** A request that fails is sent again after a while. */
const shown = async (store: AlertsStore, query: AlertsQuery) => {
  // Not awaited yet, because under fake timers the pause before a retry passes only when the next
  // line advances the clock.
  const work = store.show(query);
  await jest.advanceTimersByTimeAsync(10_000);
  await work;
};

// Done after every test, so that one that fails halfway does not leave its fake timers to the
// next.
afterEach(() => jest.useRealTimers());
beforeEach(async () => {
  await server.signIn();
  answer(yesterday.from);
  answer(before.from);
});

test('what was seen last shows without a network, to nobody else, and is the only range that is kept', async () => {
  const store = new AlertsStore(100, -1);
  // Shown first, so that its list would still be in storage if more than the last range were kept.
  await store.show(before);
  await store.show(yesterday);
  await settled();
  server.offline = true;
  jest.useFakeTimers();

  const seen = async (accountId: number, subId: number, query = yesterday) => {
    // A new store each time: offline, whatever it shows can only come from storage.
    const later = new AlertsStore(accountId, subId);
    await shown(later, query);
    const { alarms, answered, failed, loading } = later.state.get();
    return {
      dates: alarms.map(({ dat }) => dat),
      known: answered !== undefined,
      failed: failed !== undefined,
      loading,
    };
  };
  const nothing = { dates: [], known: false, failed: true, loading: false };
  // Kept alarms do not hide the failure: both are reported together.
  expect(await seen(100, -1)).toEqual({ dates: [yesterday.from], known: true, failed: true, loading: false });
  expect(await seen(100, -1, before)).toEqual(nothing);
  expect(await seen(100, 7)).toEqual(nothing);
  expect(await seen(101, -1)).toEqual(nothing);
  expect(await storage.get(`torvane_alerts_100_${before.from}_${before.to}`)).toBeNull();
});

test('an answer that comes after the range or the account has changed is dropped', async () => {
  const release = server.hold(({ params }) => params.date1 === before.from);
  const store = new AlertsStore(100, -1);
  const late = store.show(before);
  // Gives the first request time to go out and be held before the range changes.
  await settled();
  await store.show(yesterday);
  release();
  await late;
  expect(store.state.get().alarms).toMatchObject([{ dat: yesterday.from }]);

  const releaseOther = server.hold('AlarmPreview');
  const other = new AlertsStore(100, -1);
  const foreign = other.show(before);
  await settled();
  // Another user signs in while the answer is still held back, so it arrives in a session that it
  // does not belong to.
  await server.signIn('client1');
  releaseOther();
  await foreign;
  // Leaves time for a write to storage, so that the check for null below means something.
  await settled();
  expect(other.state.get().alarms).toEqual([]);
  expect(await storage.get(`torvane_alerts_100_${before.from}_${before.to}`)).toBeNull();
});

test('a refusal is no day without alarms', async () => {
  const store = new AlertsStore(100, -1);
  await store.show(yesterday);
  server.reply('AlarmPreview', { success: false, msg: 'Busy' });
  await store.reload();
  // Reloading the same range keeps its alarms beside the failure.
  expect(store.state.get()).toMatchObject({ alarms: [{ dat: yesterday.from }], failed: new Refused('Busy') });

  await store.show(before);
  // For a range without an answer, nothing of the day before it is carried over.
  expect(store.state.get()).toMatchObject({ alarms: [], answered: undefined, failed: new Refused('Busy') });
});

test('only whole lists are kept, and chosen codes are asked for in the order of their choice', async () => {
  const store = new AlertsStore(100, -1);
  await store.show({ ...yesterday, codes: '301,300' });
  await settled();
  expect(server.asked('AlarmPreview').at(-1)?.params).toMatchObject({ aid: '301,300', limit: '5000' });
  // A list narrowed to some codes would later pass for the whole day.
  expect(await storage.get(`torvane_alerts_100_${yesterday.from}_${yesterday.to}`)).toBeNull();
});

describe('a list that is longer than the server gives at once', () => {
  /** Newest first, as the server has them. */
  let dates: string[];
  // Numbers go on from the present length and are padded to eight digits, so each date is unique
  // and sorts as text: two raised on an empty list give 00000001, then 00000000.
  const raise = (count: number) => {
    const next = dates.length;
    const raised = Array.from({ length: count }, (_, at) => `${yesterday.from} ${String(next + at).padStart(8, '0')}`);
    dates = [...raised.reverse(), ...dates];
  };
  const held = (store: AlertsStore) => store.state.get().alarms.map(({ dat }) => dat);
  const asked = () => server.asked('AlarmPreview').length;

  beforeEach(() => {
    dates = [];
    const page = { rows: [alarm('')] };
    server.reply(({ params }) => {
      if (params.frm !== 'AlarmPreview') return false;
      const start = Number(params.start);
      // The matcher fills the reply object that was handed over with it, so each request gets the
      // page it asked for.
      page.rows = dates.slice(start, start + Number(params.limit)).map(alarm);
      // Another one, while the next page is still to be read.
      raise(1);
      return true;
    }, page);
  });

  test('is read to its end; later only what is new is, unless something would be missing', async () => {
    raise(12_000);
    const store = new AlertsStore(100, -1);
    await store.show(yesterday);
    expect(store.state.get()).toMatchObject({ hasMore: false, readingOn: false });
    // 12,000 alarms take three pages of 5000, and one more is raised after each page. Those three
    // are newer than what was read.
    expect(held(store)).toEqual(dates.slice(3));
    expect(asked()).toBe(3);
    await settled();
    const kept = await storage.get(`torvane_alerts_100_${yesterday.from}_${yesterday.to}`);
    // Of the 12,000 only one page's worth is stored.
    expect(JSON.parse(kept!)).toHaveLength(5000);

    await store.reload();
    expect(held(store)).toEqual(dates.slice(1));
    // The first page reaches back to alarms already held, so one request is enough.
    expect(asked()).toBe(4);

    raise(6000);
    await store.reload();
    expect(held(store)).toEqual(dates.slice(4));
    // With more than 5000 new ones the first page no longer meets the held list, and a gap would
    // remain. All 18,004 are read again, in four pages.
    expect(asked()).toBe(8);
  });

  test('says that there is more, where the device or the server ends it', async () => {
    raise(30_000);
    const store = new AlertsStore(100, -1);
    await store.show(yesterday);
    // Reading stops at 20,000 although the server has more.
    expect(store.state.get()).toMatchObject({ hasMore: true, readingOn: false, alarms: { length: 20_000 } });

    const first = dates.slice(0, 5000).map(alarm);
    // From here on the server gives the same 5000 rows whatever start is asked for, so a further
    // page brings nothing new.
    server.reply('AlarmPreview', { rows: first });
    await store.show(yesterday);
    expect(store.state.get()).toMatchObject({ hasMore: true, readingOn: false, alarms: { length: 5000 } });
  });
});
