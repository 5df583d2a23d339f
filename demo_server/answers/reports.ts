/*
 * Serves reports and the lists that go with them. A report request gets its result from resultOf,
 * which then goes out as a file to save, as raw cells in JSON or as drawn HTML pages. Functions on
 * the way throw a Refusal when they cannot serve the request, and `rep` alone turns it into a
 * reply. The other answers give report types, alarm types, active rules, zones and the company's
 * logo without running a report.
 */
import { glyphMap } from '../../src/core/theme/glyph_map';
import { REPORT_CATALOG } from '../../src/reports/catalog/catalog';
import { refused, type Answers, type Context } from '../context';
import { rawCell } from '../reports/cells';
import { REPORTS } from '../reports/definitions';
import { logo, LOGO_SIZE } from '../reports/drawings/shapes';
import { isOfDriverCamera } from '../reports/facts';
import { htmlPage } from '../reports/output/html';
import { sheetsOf } from '../reports/output/pages';
import { pdfFile } from '../reports/output/pdf';
import { csvFile, xlsxFile } from '../reports/output/spreadsheets';
import { svgOf } from '../reports/output/svg';
import { sayIn } from '../reports/request';
import { resultOf, type Result } from '../reports/runs';
import { tooLarge } from '../reports/sections';
import { Refusal } from '../reports/types';
import { WholeReply } from '../whole_reply';
import { alarmName, ALARMS } from '../world/alarm_table';
import { rulesOf } from '../world/safety_rules';
import { zonesOf } from '../world/zones';

interface FileFormat {
  type: string;
  write(result: Result): string | Promise<Uint8Array>;
  /** Whether it is written within a few seconds, and would not be taken for more than it is. */
  fits?(result: Result): boolean;
}

const XLSX = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/** Only pages have a place for the note that rows are left out. */
const isWhole = (result: Result) => !result.isThinned;

/**
 * The key is both the value of the `format` parameter and the extension of the saved file. A
 * thinned result may still become a PDF, whose pages can carry the note, but neither a spreadsheet
 * nor a CSV file.
 */
const FILES = new Map<string, FileFormat>([
  ['pdf', { type: 'application/pdf', write: pdfFile, fits: (result) => sheetsOf(result).pages.length <= 1500 }],
  ['xlsx', { type: XLSX, write: xlsxFile, fits: (result) => isWhole(result) && result.rows.length <= 25_000 }],
  ['csv', { type: 'text/csv; charset=utf-8', write: csvFile, fits: isWhole }],
]);

/**
 * Missing or unreadable text, and 0 as well, give the usual value; anything else is forced into
 * the range. For a zoom, "9" becomes 4 and "0" becomes 1.
 */
const within = (text: string | undefined, low: number, high: number, usual: number) =>
  Math.min(high, Math.max(low, Number(text) || usual));

const zoomOf = ({ params }: Context) => within(params.zoom, 0.5, 4, 1);

/**
 * A start beyond the end is pulled back to the length and gives an empty list, not an error. With
 * start 20 and limit 500, pages get at most 50 items, numbers 20 to 69 counted from 0.
 */
function slice<T>({ params }: Context, items: T[], usual: number, most: number): T[] {
  const start = within(params.start, 0, items.length, 0);
  return items.slice(start, start + within(params.limit, 1, most, usual));
}

function pages(context: Context) {
  const result = resultOf(context);
  // Only the positions of the pages are listed at first, so that htmlPage draws just the requested
  // ones while totalCount still covers the whole report.
  const numbers = [...sheetsOf(result).pages.keys()];
  const rows = slice(context, numbers, 10, 50).map((page) => ({ content: htmlPage(result, page, zoomOf(context)) }));
  return { success: true, rows, totalCount: numbers.length };
}

/**
 * Cells follow the order of `columns`, which is sent along so that the receiver can match them.
 * `total` counts the rows before slicing, for paging through them.
 */
function table(context: Context) {
  const result = resultOf(context);
  if (!isWhole(result)) throw tooLarge(result.say);
  const { columns, rows } = result;
  const cells = slice(context, rows, 200, 5000).map((row) => columns.map((column) => rawCell(column, row[column])));
  return { success: true, columns, rows: cells, total: rows.length };
}

function file(context: Context) {
  const { format = 'pdf', rep } = context.params;
  const say = sayIn(context.session.language);
  const wanted = FILES.get(format);
  // Checked before the report is run, so an unknown format costs no work.
  if (!wanted) throw new Refusal(say('There is no such format.', 'Ce format n’existe pas.'));
  const result = resultOf(context);
  // Compared with false because `fits` is optional: a format without it gives undefined and is
  // accepted.
  if (wanted.fits?.(result) === false) throw tooLarge(say);
  const headers = { 'Content-Disposition': `attachment; filename="${rep}.${format}"` };
  return new WholeReply({ status: 200, type: wanted.type, body: wanted.write(result), headers });
}

export const answers: Answers = {
  rep(context) {
    const { target, format } = context.params;
    try {
      // A target of "1" takes precedence over the format, so a download with format "json" reaches
      // `file` and is refused there, as FILES has no such entry.
      return target === '1' ? file(context) : format === 'json' ? table(context) : pages(context);
    } catch (error) {
      // Anything but a Refusal is an unexpected error and is passed on, so that it isn't presented
      // to the user as a refusal.
      if (!(error instanceof Refusal)) throw error;
      // Whoever downloads has only the status to tell a refusal from a file.
      return new WholeReply({ status: target === '1' ? 400 : 200, body: refused(error.message) });
    }
  },
  'servlets/image': (context) =>
    new WholeReply(
      context.params.image === 'logo'
        ? { status: 200, type: 'image/svg+xml', body: svgOf(logo(context.account.company), LOGO_SIZE, zoomOf(context)) }
        : { status: 404, body: 'Not found' },
    ),

  'sys/GetReportTypes': ({ session }) => ({
    rows: REPORT_CATALOG.map(({ className, labelKey, extraFields, glyph }) => ({
      class: className,
      name: sayIn(session.language)(labelKey, REPORTS[className]?.french ?? labelKey),
      extrafields: extraFields.map(({ name }) => name).join(','),
      glyph: glyphMap[glyph],
    })),
  }),
  'sys/GetAlarmTypes': ({ session }) => ({
    rows: ALARMS.map(([code]) => ({
      code,
      name: alarmName(code, session.language),
      dms: Number(isOfDriverCamera(code)),
    })),
  }),
  // A rule that is switched off has nothing to report.
  'sys/GetSecurityRules': ({ fleet }) => ({
    rows: rulesOf(fleet)
      .filter(({ active }) => active)
      .map(({ id, rule_name: name }) => ({ id, name })),
  }),
  'sys/GetGeozonesTree': ({ fleet, params }) => {
    const { groups, zones } = zonesOf(fleet);
    // With exceed "1" only zones with a time limit above 0 remain. Groups are not filtered, so one
    // may come back with no children.
    const wanted = zones.filter((zone) => params.exceed !== '1' || zone.max_tinzone > 0);
    return groups.map(({ id, name }) => {
      const children = wanted.filter(({ group }) => group === id).map((zone) => ({ oid: zone.id, text: zone.name }));
      return { oid: id, text: name, g: 1, children };
    });
  },
};
