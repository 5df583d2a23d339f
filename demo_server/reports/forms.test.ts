/*
 * Every report in the catalogue is run through all its outputs, and the page, PDF, spreadsheet and
 * CSV are checked against the same rows. The files are unpacked and searched as text, so these
 * tests depend on how the writers spell their markup. Most tests read from one shared demo; those
 * that change the language or a vehicle's name make their own reader. The rest cover hostile text,
 * page layouts, the logo's need of a session and empty reports.
 */
import { strFromU8, unzipSync, unzlibSync } from 'fflate';
import { PDFDocument, PDFRawStream } from 'pdf-lib';

import { decodeUnicodeEscapes } from '../../src/reports/api/report_pages';
import { REPORT_CATALOG } from '../../src/reports/catalog/catalog';
import { COLUMN_LABELS } from '../../src/reports/viewer/column_table';
import { COLUMNS } from './columns';
import { reader, YESTERDAY, type Params } from './testing';

const demo = reader();
const FEW = { vs: '101,103,108', ds: '100001,100007' };
const WEEK = { date1: '2026-03-05', date2: '2026-03-11' };
/** What is rare needs more vehicles or days. */
const WIDER: Record<string, Params> = {
  Impacts: { vs: 'all', date1: '2026-02-20' },
  IdlingSummary: WEEK,
  IdlingDetails: WEEK,
  GeozoneWithDelayByVehicles: { vs: 'all' },
  GpsEventsLog: { ...YESTERDAY, time1: '09:00:00', time2: '09:59:59' },
};
/**
 * Names that match must have a drawing on their first page, and all others must have none; a new
 * report with a drawing has to fit this pattern.
 */
const DRAWN = /Maps$|Graph$|Charts$|Profile$|Bulletin$|Card$|Badge$|Comparaison|ScoresSummary|FleetLocation|Monthly$/;

const unzipped = (bytes: Buffer) =>
  Object.values(unzipSync(new Uint8Array(bytes)))
    .map((part) => strFromU8(part))
    .join('');

async function readPdf(bytes: Buffer) {
  // An infinite parse speed lets the library read the document without pausing between objects.
  const document = await PDFDocument.load(new Uint8Array(bytes), { parseSpeed: Infinity });
  const streams = document.context
    .enumerateIndirectObjects()
    .map(([, one]) => one)
    .filter((one) => one instanceof PDFRawStream);
  // Each raw stream is inflated, so one stored without compression would make this throw.
  const content = streams.map((stream) => strFromU8(unzlibSync(stream.contents))).join('');
  // Text is found as hexadecimal strings before the Tj operator, one byte to a letter: <4142>
  // reads as "AB".
  const texts = [...content.matchAll(/<(\w*)> Tj/g)].map(([, code]) => Buffer.from(code!, 'hex').toString('latin1'));
  return { pages: document.getPageCount(), texts };
}

it.each(REPORT_CATALOG.map(({ className }) => className))(
  '%s comes as rows, as pages and in three files',
  async (rep) => {
    // A report's own entry replaces the few vehicles or the default days, so that it has rows to
    // check.
    const params = { ...FEW, ...WIDER[rep] };
    const { columns, rows, total } = demo.table(rep, params);
    expect(total).toBeGreaterThan(0);
    // A column that is null in every row counts as never filled, and its title is listed in the
    // failure.
    const empty = columns.filter((_, at) => rows.every((row) => row[at] === null));
    expect(empty).toEqual([]);
    expect(rows.flat().filter((cell) => /NaN|undefined|Infinity/.test(String(cell)))).toEqual([]);

    const { pages, total: pageCount } = demo.pages(rep, { ...params, limit: 50 });
    expect(pages[0]).toMatch(/^<table class="jrPage"[^>]*width: (892.5|1263)px/);
    expect(pages.join('')).not.toMatch(/NaN|undefined|Infinity/);
    // Splitting at the row class gives one piece more than there are rows, over all pages
    // together.
    expect(pages.join('').split('class="row"')).toHaveLength(total + 1);
    expect(pages[0]?.includes('<svg')).toBe(DRAWN.test(rep));

    expect((await readPdf((await demo.file(rep, 'pdf', params)).bytes)).pages).toBe(pageCount);
    // The extra row is the one with the column titles; the CSV below has it too, and ends each
    // line, the last included, with a line break.
    expect(unzipped((await demo.file(rep, 'xlsx', params)).bytes).match(/<row /g)).toHaveLength(total + 1);
    expect(String((await demo.file(rep, 'csv', params)).bytes).match(/\r\n/g)).toHaveLength(total + 1);
  },
);

it('the application has a label for every column', () => {
  expect(Object.keys(COLUMNS).filter((key) => !COLUMN_LABELS.has(key))).toEqual([]);
});

it('files and pages hold the figures of the rows, in the language of the session', async () => {
  const french = reader();
  french.ask({ sys: 'SwitchJsLanguage', lang: 'fr' });
  const asked = ['StartStopSummary', { vs: 101, ...YESTERDAY }] as const;
  const { dist, start_date: start } = french.lines(...asked)[0]!;
  // A distance of 12.5 must show as "12,50 km", with a comma and a space that does not break.
  const shown = `${Number(dist).toFixed(2).replace('.', ',')}\u00a0km`;
  const [page = ''] = french.pages(...asked).pages;
  // The page is searched before decoding here, so the accent must still be an escape.
  expect(page).toContain('Synth\\u00e8se des trajets');
  for (const text of ['Demo Fleet · 10/03/2026 00:00 – 10/03/2026 23:59', 'Véhicule', shown, 'Page 1 / 1'])
    expect(decodeUnicodeEscapes(page)).toContain(text);

  const file = async (format: string) => (await french.file(asked[0], format, asked[1])).bytes;
  expect((await readPdf(await file('pdf'))).texts).toEqual(
    expect.arrayContaining(['Véhicule', 'LT 101 AA CAM', shown]),
  );
  // The CSV keeps plain figures, with a point and no unit, though its titles are French; the mark
  // at its head tells the encoding.
  expect(String(await file('csv'))).toMatch(new RegExp(`^\ufeffGroupe,Véhicule,.*\r\n.*,${start},.*,${dist},`));
  const numbers = [...unzipped(await file('xlsx')).matchAll(/<v>([\d.]+)<\/v>/g)].map(([, value]) => Number(value));
  // Spreadsheets count days, and 1970 began at day 25569, so noon on 10 March 2026 is 46091.5. The
  // added Z reads the time as UTC, whatever the zone of the machine.
  const daysSince1900 = Date.parse(`${start}Z`.replace(' ', 'T')) / 86_400_000 + 25_569;
  expect(numbers).toEqual(expect.arrayContaining([dist, expect.closeTo(daysSince1900, 6)]));
});

it('a name that somebody typed is neither markup on a page, nor a formula, nor the end of a PDF', async () => {
  const { fleet, pages, file } = reader();
  // The name tries each output at once: a formula's equals sign, a comma and a quote for CSV, a
  // tag, an escape that decodes to "<", and letters that the PDF's font lacks.
  fleet.byIndex.get(101)!.tag = '=1+1,"<b>\\u003ci> شاحنة';
  const params = { vs: 101, ...YESTERDAY };
  expect(decodeUnicodeEscapes(pages('Summary', params).pages[0]!)).not.toMatch(/<[bi]>/);
  expect(String((await file('Summary', 'csv', params)).bytes)).toContain(`,"'=1+1,""<b>`);
  expect(unzipped((await file('Summary', 'xlsx', params)).bytes)).not.toContain('<f>');
  // The Arabic word has five letters, and each comes out as a question mark.
  expect((await readPdf((await file('Summary', 'pdf', params)).bytes)).texts).toContain('?????');
});

// Type 1 gives each vehicle a page with a header, and type 2 puts both under headings on one page.
// Types 3 and 4 have no headings; the last case runs all day, so its trips spill onto a second
// page without a header.
it.each([
  [1, { pages: 2, headings: 2, heads: 2 }, '09:59:59'],
  [2, { pages: 1, headings: 2, heads: 1 }, '09:59:59'],
  [3, { pages: 1, headings: 0, heads: 1 }, '09:59:59'],
  [4, { pages: 2, headings: 0, heads: 1 }, '23:59:59'],
])('report type %i lays the trips of two vehicles out as %j', (repmode, expected, time2) => {
  const { pages } = demo.pages('StartStopDetails', { vs: '101,152', ...YESTERDAY, time2, repmode });
  const count = (tag: string) => pages.join('').split(tag).length - 1;
  expect({ pages: pages.length, headings: count('<h2>'), heads: count('<header>') }).toEqual(expected);
});

it('the first page has a place for the glyph, and a logo that needs the session', () => {
  const [page = ''] = demo.pages('Summary').pages;
  expect(page).toMatch(/font-family: icomoon[^>]*>\?</);
  // The address stands in an attribute, so its separators are written as entities and have to be
  // split as such.
  const query = /src="servlets\/image\?([^"]+)"/.exec(page)![1]!.split('&amp;');
  const params = Object.fromEntries(query.map((pair) => pair.split('=')));
  const image = (own: object) =>
    demo.demo.answer({ method: 'GET', path: '/servlets/image', params: { ...params, ...own } });
  expect(image({ acc_token: demo.reply.token, acc_id: '100' })).toMatchObject({ status: 200, type: 'image/svg+xml' });
  expect(image({}).status).toBe(401);
});

it('a report without rows has no pages, and its PDF says so', async () => {
  expect(demo.pages('StartStopDetails', { vs: 106 })).toEqual({ total: 0, pages: [] });
  const { bytes } = await demo.file('StartStopDetails', 'pdf', { vs: 106 });
  expect((await readPdf(bytes)).texts).toContain('No data for this period.');
});
