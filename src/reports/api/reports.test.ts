/*
 * Checks reports from request to result against a demo server: the query, the pages and JSON read
 * from replies, the images put into pages, downloads and the choices of select fields. Most tests
 * plant a reply under the report's `className` or the name of a call, run the real function and
 * compare its result, or its failure as worded by `told`. Mocks and the fake file store are reset
 * after each test, so `files.kept` holds one test's files only.
 */
import { config } from '@/config';
import { failureInWords } from '@/core/server/failure_texts';
import { useDemoServer } from '@/core/testing';
import { files } from '@/platform/files/index.fake';

import type { DemoRequest } from '../../../demo_server/types';
import { getReportById } from '../catalog/catalog';
import { downloadReportFile } from './report_files';
import { inlineReportImages } from './report_pages';
import { buildReportQueryParams } from './report_query';
import { SERVER_ERROR } from './report_replies';
import { loadReportSelect } from './report_selects';
import { executeReportHtml, executeReportJson } from './reports';

const server = useDemoServer();
const trips = getReportById('StartStopDetails')!;
/**
 * The braces in the style matter: the search for JSON within a text cuts out `{ color: red }`,
 * which does not parse, so the page must still end as an error.
 */
const ERROR_PAGE = '<html><style>body { color: red }</style><body>Bad gateway</body></html>';

const told = (work: Promise<unknown>) =>
  work.then(
    () => 'no failure',
    (failure: unknown) => failureInWords(failure, { refused: SERVER_ERROR }),
  );

beforeEach(() => server.signIn());
afterEach(() => {
  jest.restoreAllMocks();
  files.reset();
});

// An empty selection becomes 'all' and a null value is left out, but 0 is sent. Only the ids of
// the report's own datasource go along, and a report on 'P' sends none.
test.each([
  ['StartStopDetails', {}, { repds: 'V', vs: 'all' }],
  ['StartStopDetails', { vs: [], date1: null }, { repds: 'V', vs: 'all' }],
  [
    'StartStopDetails',
    { vs: [1, '2'], ds: [3], zones: [4, 5], on: 0 },
    { repds: 'V', vs: '1,2', zones: '4,5', on: '0' },
  ],
  ['DriversScores', { vs: [1], ds: '7,8' }, { repds: 'D', ds: '7,8' }],
  ['FleetStatus', { vs: [1] }, { repds: 'P' }],
])('%s with %j is asked for with %j', (id, values, own) => {
  const usual = { rep: id, reload: 'true', format: 'pdf', target: '0', query: '', page: '1', _dc: expect.any(String) };
  expect(buildReportQueryParams(getReportById(id)!, values)).toEqual({ ...usual, ...own });
});

// The batch starts at 10. `totalCount` goes before `total`; with neither, one row gives 10 + 1 =
// 11, and an unreadable count without rows gives 0. Two escaped halves join into one emoji, while
// `\n` stays as written.
test.each([
  [{ rows: [{ content: 'caf\\u00E9 \\ud83d\\ude9a \\n' }, {}], totalCount: '25', total: 3 }, ['café 🚚 \\n', ''], 25],
  ['Notice: slow query\n{"rows":[{"content":"a"}],"total":12} done', ['a'], 12],
  [{ rows: [{ content: 'a' }] }, ['a'], 11],
  [{ rows: [], totalCount: 'many' }, [], 0],
])('the reply %j gives the pages %j of %i', async (reply, pages, total) => {
  server.reply(trips.className, reply);
  const batch = await executeReportHtml(trips, {}, { start: 10, limit: 10 });
  expect(batch).toEqual({ rows: pages.map((content) => ({ content })), total });
});

test.each([
  [ERROR_PAGE, SERVER_ERROR],
  ['Out of memory', SERVER_ERROR],
  [{ totalCount: 3, success: true, total: 3 }, SERVER_ERROR],
  [{ success: false, rows: [] }, SERVER_ERROR],
  [{ success: false, rows: [], msg: 'The period is too long' }, 'The period is too long'],
  ['_NO_RIGHT_ {"rows":[]}', 'Permission denied'],
])('%j is no report without data, but fails with "%s"', async (reply, message) => {
  server.reply(trips.className, reply);
  expect(await told(executeReportHtml(trips, {}))).toBe(message);
  expect(await told(executeReportJson(trips, {}))).toBe(message);
});

describe('images', () => {
  const isImage = ({ path }: DemoRequest) => path.endsWith('/servlets/image');
  const image = (src: string) => `<img src="${src}">`;
  const answer = (type: string, body: string) =>
    jest.spyOn(server.demo, 'answer').mockReturnValue({ status: 200, type, body });

  test('are fetched once each and put wherever they stand', async () => {
    // 9000 bytes exceed the 8192 that `base64Of` converts at once; encoding the pieces apart would
    // put padding in the middle, as 8192 is no multiple of 3. The type is cut at the semicolon,
    // since its quotes would end the `src` attribute.
    answer('image/gif; x="y"', 'G'.repeat(9000));
    const inlined = await inlineReportImages(image('servlets/image?a=1&amp;b=2').repeat(2) + image('logo.png'));
    expect(inlined).toBe(image(`data:image/gif;base64,${btoa('G'.repeat(9000))}`).repeat(2) + image('logo.png'));
    expect(server.asked(isImage)).toMatchObject([{ params: { a: '1', b: '2', acc_token: expect.any(String) } }]);
  });

  test('keep their address when something else comes', async () => {
    answer('text/html', ERROR_PAGE);
    expect(await inlineReportImages(image('servlets/image?a=1'))).toBe(image('servlets/image?a=1'));
  });

  test('of a foreign host get nothing of the account', async () => {
    answer('image/png', 'P');
    // What stands before an `@` in an address is user information, so the second image is on
    // else.test too, although it begins with the main server's address.
    await inlineReportImages(
      image('https://else.test/x/servlets/image?a=1') + image(`${config.mainServer}@else.test/servlets/image?a=2`),
    );
    const sent = server.asked(isImage).map(({ params, cookie }) => [Object.keys(params), cookie]);
    expect(sent).toEqual(Array(2).fill([['a', '_rnd'], undefined]));
  });

  // Placed before `servlets/image`, each of these breaks the path pattern, by a `?`, `;` or `#` or
  // by a folder named `Helper`, so nothing is fetched.
  test.each(['/Helper?frm=MailList&task=delete&x=', '/Helper/', '/Helper;/', '/Helper#'])(
    'cannot be a command in disguise: %s',
    async (path) => {
      const before = server.requests.length;
      await inlineReportImages(image(`${config.mainServer}${path}servlets/image?frm=MailList&task=delete`));
      expect(server.requests).toHaveLength(before);
    },
  );
});

describe('a download', () => {
  function download(format: 'pdf' | 'xlsx' | 'csv', body: unknown, status?: number) {
    server.reply(trips.className, body, status);
    return downloadReportFile(trips, {}, format, 'trips');
  }

  test.each([
    ['pdf', '%PDF-1.7', 'application/pdf'],
    ['xlsx', 'PK\x03\x04', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
    ['csv', '\ufeff"Véhicule";"Zone"\n"[12 m] Akwa";"{""a"": 1}"', 'text/csv'],
  ] as const)('keeps a %s', async (format, body, mimeType) => {
    const { path, ...file } = await download(format, body);
    expect(file).toEqual({ filename: `trips.${format}`, mimeType });
    expect(Buffer.from(files.kept.get(path)!).toString()).toBe(body);
  });

  // 'Bad gateway' has nothing that the CSV check looks for, so in that format only the status
  // keeps it out.
  test.each<[string, string, number?]>([
    ['an error status', 'Bad gateway', 502],
    ['an error page', `\ufeff\n${ERROR_PAGE}`],
    ['a refusal', '{success: false}'],
    ['a refusal after a notice', 'Notice: slow\n{"success":false}'],
    ['a mark', '_NO_RIGHT_'],
    ['nothing', ''],
  ])('does not keep %s in any format', async (...[, body, status]) => {
    for (const format of ['pdf', 'xlsx', 'csv'] as const) {
      await expect(download(format, body, status)).rejects.toThrow(SERVER_ERROR);
    }
    expect(files.kept.size).toBe(0);
  });

  // With 200 the content check turns the body away, with 400 the failed request carries it; both
  // ways read the reason from the body.
  test.each([200, 400])('tells the reason of a refusal with status %d', async (status) => {
    expect(await told(download('csv', { success: false, msg: 'Période trop longue' }, status))).toBe(
      'Période trop longue',
    );
  });

  test('waits for as long as the server computes', async () => {
    jest.useFakeTimers();
    const release = server.hold(trips.className);
    const outcome = told(download('pdf', '%PDF-1.7'));
    // Ten minutes: a time limit within the call would have settled `outcome` as a failure by now.
    await jest.advanceTimersByTimeAsync(600_000);
    jest.useRealTimers();
    release();
    expect(await outcome).toBe('no failure');
  });
});

test.each([414, 431])('a selection that the server turns away with status %d is called too long', async (status) => {
  server.reply(trips.className, '', status);
  expect(await told(executeReportHtml(trips, {}))).toMatch(/too long/);
  // The download explains these statuses before it turns others into refusals; the other way
  // round, this would read as a general server error.
  expect(await told(downloadReportFile(trips, {}, 'pdf', 'trips'))).toMatch(/too long/);
});

test('zones are listed once each, by name and without their groups; a refusal is no empty list', async () => {
  // Stands in the tree as 2 and as '2'. Zones are keyed by text, so the two count as one and the
  // first value is kept.
  const port = { oid: 2, text: 'Port' };
  server.reply('GetGeozonesTree', [
    { oid: 9, g: 1, text: 'North', children: [port, { oid: 3, g: 0, text: 'école' }, { text: 'No id' }] },
    { ...port, oid: '2' },
    { oid: 8, g: 'S', text: 'South' },
  ]);
  expect(await loadReportSelect('geozonesDelay')).toEqual([
    { value: 3, name: 'école' },
    { value: 2, name: 'Port' },
  ]);
  expect(server.asked('GetGeozonesTree')[0]?.params).toMatchObject({ shared: '1', exceed: '1' });

  server.reply('GetSecurityRules', { success: false, msg: 'No' });
  await expect(loadReportSelect('securityRules')).rejects.toThrow('No');
});
