/*
 * Drives the report screen against the demo server and checks both what is on the screen and what
 * the server was asked. `open` signs in, has the server answer with made-up pages or rows cut by
 * start and limit, and draws the screen. A test then presses, scrolls or sends 'loadmore', and
 * compares the requests, written as 'pdf 10 false'. Where a failure or an odd count is wanted,
 * `server.reply` sets another answer. Scripts, files and shares pile up in module-level fakes, so
 * they are emptied between tests.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { codePointOf } from '@/core/theme/icon';
import { settle, show } from '@/kit/testing';
import { files } from '@/platform/files/index.fake';
import { shareSheet } from '@/platform/share/index.fake';
import { ranScripts } from '@/platform/web_view/index.fake';

import * as format from './column_format';
import { ReportViewScreen } from './report_view_screen';

const server = useDemoServer();
const TRIPS = 'StartStopDetails';
/**
 * The `max-width` in front is a trap: the viewport has to follow `width: 842.4px`, for which the
 * first test expects 858. The question mark is there to be replaced by a glyph.
 */
const PAGE = '<table style="max-width: 5px; width: 842.4px" class="jrPage"><i style="font-family: icomoon"> ? </i>';

/** A report of 25 pages, and of 450 rows. */
async function open(reportId = TRIPS, params = {}) {
  await server.signIn();
  // `splice` returns what it takes out, so its result is the stretch asked for: of 25 pages, start
  // 20 with limit 10 gives the five places 20 to 24.
  jest.spyOn(server.demo, 'answer').mockImplementation(({ params }) => {
    const total = params.format === 'json' ? 450 : 25;
    const places = [...Array(total).keys()].splice(Number(params.start), Number(params.limit));
    const rows = places.map((at) => (params.format === 'json' ? [`Truck ${at}`] : { content: `${PAGE}page ${at}.` }));
    return { status: 200, body: { success: true, columns: ['tag'], rows, total } };
  });
  await show(<ReportViewScreen {...({ route: { params: { reportId, params } } } as ScreenProps<'ReportView'>)} />);
}

/**
 * In the order of asking: 'json 200 false' is a slice of the table from row 200 that takes no new
 * computation.
 */
const asked = () => server.asked(TRIPS).map(({ params }) => `${params.format} ${params.start} ${params.reload}`);
/**
 * Hidden elements count too, because the pages stay mounted while the table is shown.
 */
const pagesView = () => screen.getAllByLabelText('Trips Log', { includeHiddenElements: true })[0]!;
/** The phone of the tests shows its letters twice as large. */
const ROW_HEIGHT = 74;

/**
 * Row 190 lies at 190 * 74 = 14060. The last ScrollView in the tree is the one that gets the
 * event.
 */
async function scrollToRow(row: number) {
  const contentOffset = { x: 0, y: row * ROW_HEIGHT };
  fireEvent.scroll(screen.UNSAFE_getAllByType(ScrollView).at(-1)!, { nativeEvent: { contentOffset } });
  await settle();
}

async function press(name: string) {
  fireEvent.press(screen.getByText(name));
  await settle();
}

/**
 * Both messages go through the same `onMessage`, taken before the first one changes anything. The
 * second therefore meets a run that is already reading, and must not lead to a second request.
 */
async function askTwiceForPages() {
  const { onMessage } = pagesView().props;
  await act(async () => ['loadmore', 'loadmore'].forEach(onMessage));
  await settle();
}

// `ranScripts` is an imported array that the fake goes on filling, so it is emptied in place.
afterEach(() => {
  jest.restoreAllMocks();
  ranScripts.length = 0;
  files.reset();
  shareSheet.reset();
});

test('further pages come once each into the same document, also while the table is shown', async () => {
  await open();
  const view = pagesView();
  const { html, baseAddress } = view.props;
  expect(html).toContain('content="width=858, ');
  // With an address, Android would give the document the session's cookies.
  expect(baseAddress).toBeUndefined();

  // Holding the answer for page 10 leaves the run in its reading state, so that the switch to the
  // table happens in the middle of a request.
  const release = server.hold(({ params }) => params.start === '10');
  await askTwiceForPages();
  expect(screen.getByText('Loading more pages... (10/25)')).toBeTruthy();
  await press('Data');
  release();
  await press('HTML');
  // The first round brings pages 20 to 24. Then 25 of 25 are held, `hasMore` is false, and the
  // second round asks for nothing.
  await askTwiceForPages();
  await askTwiceForPages();

  expect(asked()).toEqual(['pdf 0 true', 'pdf 10 false', 'json 0 true', 'pdf 20 false']);
  // Pages and table name the same `repid`, though each of the two runs begins with a reload of its
  // own.
  expect(new Set(server.asked(TRIPS).map(({ params }) => params.repid)).size).toBe(1);
  // The same view with the same html means that the document was not loaded again: later pages
  // came in by script, ten and then five.
  expect(pagesView() === view && view.props.html === html).toBe(true);
  expect(ranScripts.map((script) => script.match(/page \d+\./g)?.length)).toEqual([10, 5]);
  // The glyph has to be put in on both ways, in the first html and in the scripts that add pages.
  for (const pages of [html, ...ranScripts]) {
    expect(pages).toContain(`>${String.fromCodePoint(codePointOf('trips_log'))}</i>`);
  }
});

test('slices come one at a time, and rows that are there are not drawn again', async () => {
  const drawn = jest.spyOn(format, 'formatCell');
  await open();
  await press('Data');
  const release = server.hold(TRIPS);
  // Row 190 is near the end of the first 200, so the list wants more twice, but the held answer
  // keeps it at one request.
  for (const row of [190, 100, 190]) await scrollToRow(row);
  expect(drawn).toHaveBeenCalledWith('Truck 199', 'string');
  expect(screen.queryByText('Truck 0')).toBeNull();

  drawn.mockClear();
  release();
  await settle();
  // The calls were cleared before the slice arrived. If the first one after that is for row 200,
  // the 200 rows before it were not formatted again.
  expect(drawn.mock.calls[0]).toEqual(['Truck 200', 'string']);

  for (const row of [390, 440]) await scrollToRow(row);
  // The first request is left out, as it was for the pages. Slices start at 0, 200 and 400, and
  // the last one ends the table at 450.
  expect(asked().slice(1)).toEqual(['json 0 true', 'json 200 false', 'json 400 false']);
  expect(screen.getAllByText(/^(450|Truck 449)$/)).toHaveLength(3);
  expect(screen.queryByLabelText('Loading')).toBeNull();
});

test('after a failure the pages that came stay, and "Retry" goes on behind them', async () => {
  await open();
  const view = pagesView();
  const pages = { rows: [{ content: 'page 10.' }], totalCount: 25 };
  // An answer without rows counts as a failure, yet it is an answer, so the next try takes a new
  // computation.
  server.reply(({ params }) => params.start === '10', { totalCount: 25 });
  // The second round sends nothing, since `more` does nothing while a failure stands.
  for (let time = 0; time < 2; time++) await askTwiceForPages();
  expect(screen.getByText('Server returned an error.')).toBeTruthy();

  server.reply(({ params }) => params.start === '10', pages);
  await press('Retry');
  expect(asked()).toEqual(['pdf 0 true', 'pdf 10 false', 'pdf 10 true']);
  // If the view had been replaced, the left side would be false and the match would fail. The one
  // script holds page 10.
  expect(pagesView() === view && ranScripts).toMatchObject([expect.stringContaining('page 10.')]);
  expect(screen.queryByText('Retry')).toBeNull();
});

test('a report that has changed when it is computed anew begins from its first page', async () => {
  await open();
  server.reply(({ params }) => params.start === '10', { totalCount: 25 });
  await askTwiceForPages();
  // The new total of 26 differs from the 25 known before, so page 10 of this computation does not
  // fit behind the old pages.
  server.reply(({ params }) => params.start === '10', { rows: [{ content: 'page 10.' }], totalCount: 26 });
  await press('Retry');
  expect(asked().slice(-2)).toEqual(['pdf 10 true', 'pdf 0 true']);
  // Page 10 was dropped before it could be drawn: no script ran, and the html is that of a first
  // page.
  expect([pagesView().props.html, ranScripts]).toEqual([expect.stringContaining('page 0.'), []]);
});

test('a report that fails at once says so until "Retry"', async () => {
  server.reply(TRIPS, { totalCount: 25 });
  await open();
  expect(screen.getByText('Server returned an error.')).toBeTruthy();
  server.reply(TRIPS, { rows: [], totalCount: 0 });
  await press('Retry');
  // Nothing was held after the failure, so the retry starts at 0 again, still as a first call.
  expect(asked()).toEqual(['pdf 0 true', 'pdf 0 true']);
  for (const shown of ['No data for this period.', '0']) expect(screen.getByText(shown)).toBeTruthy();
});

test('a table that counts more rows than it gives ends all the same', async () => {
  await open();
  await press('Data');
  // An empty slice ends the table although 200 is less than 450. Without that rule, scrolling back
  // to row 190 would ask again.
  server.reply(TRIPS, { success: true, rows: [], total: 450 });
  for (const row of [190, 100, 190]) await scrollToRow(row);
  expect(asked().slice(2)).toEqual(['json 200 false']);
});

test('an export is shared; a failed one is told, a cancelled one is not', async () => {
  await open(TRIPS, { date1: '2026-03-02', date2: '2026-03-08' });
  server.reply(TRIPS, '%PDF-1.7');
  await press('PDF');
  expect(shareSheet.shared).toMatchObject([
    { filename: expect.stringMatching(/^Trips_Log_2026-03-02_2026-03-08_\d{6}\.pdf$/) },
  ]);

  // The rejection holds for one write. Its message, 'Cancelled', is what sets it apart from a
  // failure worth telling.
  jest.spyOn(files, 'write').mockRejectedValueOnce(new Error('Cancelled'));
  await press('PDF');
  expect(screen.queryByText('Export failed')).toBeNull();

  // No new reply is set for this format, so the text of a PDF is not taken for a spreadsheet.
  await press('XLSX');
  for (const shown of ['Export failed', 'Server returned an error.']) expect(screen.getByText(shown)).toBeTruthy();
  expect(shareSheet.shared).toHaveLength(1);
  await press('OK');

  server.offline = true;
  await press('CSV');
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
});

test('a link to a report that does not exist says so', async () => {
  await open('Nothing');
  expect(screen.getByText('Report not found.')).toBeTruthy();
});
