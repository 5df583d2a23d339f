/*
 * Checks how paged lists, polls and searches ask for data over time, and what a loaded view shows
 * of the outcome. The first tests hold back the replies and settle them by position, so that they
 * can arrive late or in the wrong order. The later ones let small functions play the server and
 * move a fake clock, on which retries, pauses and polls depend. Views are judged by the texts they
 * show.
 */
import { act, renderHook, screen } from '@testing-library/react-native';

import { Refused } from '@/core/server/replies';
import { RequestFailed } from '@/core/server/wire';
import { useLoad } from '@/core/state/load';
import { readPages, usePages, type Page, type PageAsked } from '@/core/state/pages';
import { usePoll } from '@/core/state/poll';
import { useSearch } from '@/core/state/search';
import { appState } from '@/platform/app_state/index.fake';

import { LoadedView, Text } from '.';
import { fakeNavigation, show, wait } from './testing';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function openPages() {
  const out: { asked: PageAsked; answer(page: Page<number>): void; fail(failure: Error): void }[] = [];
  // The promise's own resolve and reject are kept with the request, so nothing is answered until
  // the test does it. `out[0]` is the first page, and later positions follow the order of asking.
  const read = (asked: PageAsked) => new Promise<Page<number>>((answer, fail) => out.push({ asked, answer, fail }));
  const { result } = renderHook(() => usePages('list', read, { size: 2, keyOf: (row) => row }));
  const answer = (position: number, rows: number[]) => act(async () => out[position]!.answer({ rows }));
  const more = () => act(() => result.current.loadMore());
  return { out, result, answer, more };
}

test('pages come one at a time, no row twice, and none is passed over after a deletion', async () => {
  const { out, result, answer, more } = openPages();
  await answer(0, [1, 2]);
  // Twice in one go, before anything is drawn again: a single request may come of it.
  act(() => [1, 2].forEach(() => result.current.loadMore()));
  // Row 2 comes again, as if a new row at the server had pushed the others down by one.
  await answer(1, [2, 3]);
  act(() => result.current.change((rows) => rows.slice(1)));
  // With row 1 gone the server's rows have moved up by one. Going on from 4 would pass over row 4,
  // so page 2 is asked for again, and row 3, which it repeats, is dropped.
  more();
  await answer(2, [3, 4]);
  more();
  await answer(3, [5]);
  // The page before had one row where two were asked for, which marks the end, so no fifth request
  // goes out.
  more();
  expect(out.map(({ asked }) => `${asked.page} from ${asked.start}`)).toEqual([
    '1 from 0',
    '2 from 2',
    '2 from 2',
    '3 from 4',
  ]);
  expect(result.current).toMatchObject({ data: [2, 3, 4, 5], hasMore: false, loadingMore: false });
});

test('a new first page drops a next one that is still out, and a failed one can be asked again', async () => {
  const { out, result, answer, more } = openPages();
  await answer(0, [1, 2]);
  more();
  act(() => result.current.reload());
  // The replies are swapped: the new first page arrives before the old second one, whose rows no
  // longer fit below it.
  await answer(2, [7, 8]);
  await answer(1, [3, 4]);
  expect(result.current).toMatchObject({ data: [7, 8], loadingMore: false });
  more();
  await act(async () => out[3]!.fail(new RequestFailed('lost')));
  expect(result.current).toMatchObject({ data: [7, 8], moreFailed: true });
  more();
  await answer(4, [9]);
  expect(result.current).toMatchObject({ data: [7, 8, 9], moreFailed: false });
});

test('a next page that comes while the list is read anew does not hold that up', async () => {
  const { out, result, answer, more } = openPages();
  await answer(0, [1, 2]);
  more();
  act(() => result.current.reload());
  // This page belongs to the list that is about to be replaced. Its rows are dropped, but the wait
  // for it has to end.
  await answer(1, [3, 4]);
  expect(result.current).toMatchObject({ data: [1, 2], loadingMore: false });
  await answer(2, [7, 8]);
  expect(result.current).toMatchObject({ data: [7, 8], reading: false });
  expect(out).toHaveLength(3);
});

test('a next page that is wanted while the list is read quietly comes after that', async () => {
  const { out, result, answer, more } = openPages();
  await answer(0, [1, 2]);
  act(() => result.current.reloadQuietly());
  more();
  // The wish shows at once, though its request goes out only after the quiet read has been
  // answered.
  expect(result.current.loadingMore).toBe(true);
  await answer(1, [1, 2]);
  await wait(1);
  await answer(2, [3]);
  expect(out).toHaveLength(3);
  expect(result.current).toMatchObject({ data: [1, 2, 3], loadingMore: false });
});

test('a quiet read keeps the pages that were shown, and does not bring back what was deleted meanwhile', async () => {
  const { result, answer, more } = openPages();
  await answer(0, [1, 2]);
  more();
  await answer(1, [3, 4]);
  act(() => result.current.reloadQuietly());
  await answer(2, [1, 2]);
  // Row 1 is deleted between the two pages of the quiet read, whose first page still had it. That
  // result is out of date, so both pages are read once more, as replies 4 and 5.
  act(() => result.current.change((rows) => rows.slice(1)));
  await answer(3, [3, 4]);
  expect(result.current.data).toEqual([2, 3, 4]);
  await answer(4, [2, 3]);
  await answer(5, [4, 5]);
  expect(result.current).toMatchObject({ data: [2, 3, 4, 5], reading: false });
});

describe('a list that is read on by itself', () => {
  const rows = Array.from({ length: 7 }, (_, at) => at + 1);
  const serve = async ({ start, limit }: PageAsked) => ({ rows: rows.slice(start, start + limit) });
  /** A server that knows no pages. */
  const repeat = ({ limit }: PageAsked) => serve({ start: 0, limit, page: 1 });
  const keyOf = (row: number) => row;

  test('counts up to its end, rests out of view, and tries a lost page again', async () => {
    const { Provider, setFocused } = fakeNavigation();
    const seen = new Set<string>();
    let lost = 1;
    const read = async (asked: PageAsked) => {
      // Fails the first time that row 5 is due, and lets the next attempt through.
      if (asked.start === 4 && lost-- > 0) throw new RequestFailed('lost');
      return serve(asked);
    };
    renderHook(
      () => {
        const { data, hasMore, readingOn } = usePages('list', read, { size: 2, keyOf, whole: true });
        // One text for each state drawn, such as `4+ …` for four rows with more to come and a read
        // going on. The set drops repeated drawings and keeps the order of the first ones.
        seen.add(`${data?.length}${hasMore ? '+' : ''}${readingOn ? ' …' : ''}`);
      },
      { wrapper: Provider },
    );
    await wait(1);
    act(() => setFocused(false));
    await wait(60_000);
    const before = [...seen].at(-1);
    act(() => setFocused(true));
    await wait(20_000);
    expect([...seen]).toEqual(['undefined', '2+ …', '4+ …', '6+ …', '7']);
    // A minute was ample time to finish, so the reading did rest while the screen was out of view.
    expect(before).not.toBe('7');
  });

  test('ends where the server gives the first page again, with and without ids', async () => {
    for (const options of [{ keyOf }, {}, { keyOf: () => 0 }])
      expect(await readPages(repeat, { size: 3, ...options })).toEqual([1, 2, 3]);
    // A key of 0 counts as no id. Taken as one, it would make all the rows the same and leave just
    // the first.
    expect(await readPages(serve, { size: 3, keyOf: () => 0 })).toEqual(rows);
  });

  test('goes on where the server gives fewer rows than it is asked for', async () => {
    // Three rows for 500 asked would look like the end, but the total of 7 tells that there are
    // more.
    const atMostThree = async ({ start }: PageAsked) => ({ rows: rows.slice(start, start + 3), total: rows.length });
    expect(await readPages(atMostThree, { size: 500 })).toEqual(rows);
  });

  /** Every fifth has no id. */
  const named = Array.from({ length: 250 }, (_, at) => at + 1).map((name) => ({ name, id: name % 5 && name }));
  const added = { name: 900, id: 900 };
  // The new row stands in front, so the page from 100 begins with row 100 once more. That row has
  // no id, so keys alone cannot tell that it is a repeat.
  const grown = [added, ...named];
  // Without row 1 the page from 100 begins with row 102. Row 101 has moved onto the page already
  // read, and is lost unless the reader goes back for it.
  const shrunk = named.slice(1);
  const first = named.slice(0, 100);
  type Answer = (start: number, isFirst: boolean) => Page<(typeof named)[number]>;
  const from = (all: typeof named, start: number) => all.slice(start, start + 100);
  test.each<[string, Answer, typeof named]>([
    ['counts 0', (start) => ({ rows: from(named, start), total: 0 }), named],
    ['counts too few', (start) => ({ rows: from(named, start), total: 190 }), named],
    ['gets a new row', (start, isFirst) => ({ rows: from(isFirst ? named : grown, start) }), named],
    [
      'loses a row',
      (start, isFirst) => (isFirst ? { rows: first, total: 250 } : { rows: from(shrunk, start), total: 249 }),
      named,
    ],
    [
      'knows no pages, and gets a new row',
      (_, isFirst) => ({ rows: from(isFirst ? named : grown, 0) }),
      [...first, added],
    ],
  ])('gives each row once where the server %s', async (_, answer, expected) => {
    let requests = 0;
    // `requests++` yields the count before this request, so `isFirst` holds for the first one
    // alone and the list changes right after it.
    const found = await readPages(async ({ start }) => answer(start, !requests++), {
      size: 100,
      keyOf: ({ id }) => id,
    });
    expect(found).toEqual(expected);
    // 250 rows take three pages of 100, which leaves one request for making sure. A reader that
    // started over at each doubt would need more.
    expect(requests).toBeLessThan(5);
  });

  test('says that there is more where the server counts more than it gives, and asks no further', async () => {
    const read = jest.fn(async (asked: PageAsked) => ({ ...(await repeat(asked)), total: rows.length }));
    const { result } = renderHook(() => usePages('list', read, { size: 3, keyOf, whole: true }));
    await wait(60_000);
    expect(result.current).toMatchObject({ data: [1, 2, 3], total: 7, hasMore: true, goesOn: false, readingOn: false });
    // The second request brought the same three rows again. Asking further would go on for ever,
    // as the total of 7 is never reached.
    expect(read).toHaveBeenCalledTimes(2);
  });
});

test('a poll has one request out however slow the replies, shows no spinner, and rests out of view', async () => {
  const { Provider, setFocused } = fakeNavigation();
  const began: number[] = [];
  const start = Date.now();
  const slow = () => {
    began.push(Math.round((Date.now() - start) / 1000));
    return new Promise((done) => setTimeout(done, 20_000));
  };
  const { result } = renderHook(
    () => {
      const loaded = useLoad('live', slow);
      usePoll(loaded, 5000);
      return loaded;
    },
    { wrapper: Provider },
  );
  await wait(30_000);
  expect(result.current).toMatchObject({ reading: true, loading: false });
  // Away and back while a request is out: the next one waits for it.
  act(() => setFocused(false));
  act(() => setFocused(true));
  await wait(20_000);
  act(() => appState.change('background'));
  await wait(50_000);
  act(() => appState.change('active'));
  // The reply to 0 comes at 20, and the poll waits 5 seconds more. The one of 25 ends at 45, where
  // the read wanted on coming back starts at once. The next would be due at 70, but the
  // application is in the background from 50 to 100 and reads as soon as it returns.
  expect(began).toEqual([0, 25, 45, 100]);
});

test('a search follows when the typing pauses, and an emptied field at once', async () => {
  const { result } = renderHook(() => useSearch(500));
  for (const typed of ['a', 'ak', 'akw ']) {
    act(() => result.current.field.onChange(typed));
    await wait(250);
    // 750 ms after the first key, but 250 after the last: typing starts the pause of 500 over
    // again. The space at the end is cut off later.
    expect(result.current.wanted).toBe('');
  }
  await wait(250);
  expect(result.current.wanted).toBe('akw');
  act(() => result.current.field.onChange(''));
  expect(result.current.wanted).toBe('');
});

const failed = new RequestFailed('lost');
const isOver = new Refused('NOT_AUTHENTICATED');
const LOG_IN = 'Session expired, please log in again.';
// Without rows a failure takes the whole view, even where an empty list was read before. With rows
// it becomes a line above them, so that what was loaded stays in sight.
test.each([
  ['a failure', { failed }, ['Loading failed', 'Retry']],
  ['nothing', { data: [] }, ['No records']],
  ['nothing, which could not be read again', { data: [], failed }, ['Loading failed', 'Retry']],
  ['rows that are read again', { data: [1], loading: true }, ['rows']],
  ['rows that could not be read again', { data: [1], failed }, ['Cannot contact server.', 'Retry', 'rows']],
  [
    'why they may not be read',
    { data: [1], failed: new Refused('Ask your partner') },
    ['Ask your partner', 'Retry', 'rows'],
  ],
  ['that the session has ended, and nothing to retry', { failed: isOver }, [LOG_IN]],
  ['the same above rows', { data: [1], failed: isOver }, [LOG_IN, 'rows']],
])('a loaded view shows %s', async (_, state, texts) => {
  const of = { data: undefined, loading: false, failed: undefined, reload() {}, ...state };
  await show(<LoadedView of={of}>{() => <Text>rows</Text>}</LoadedView>);
  // The complete list of texts is compared, in the order drawn, so a `Retry` that should be
  // absent, as after the end of a session, makes the test fail too.
  expect(screen.getAllByText(/\w/).map(({ props }) => props.children)).toEqual(texts);
});
