/*
 * Drives the report viewer in a browser: its two reading modes, its exports, and a report page
 * that tries to run scripts and leave its frame. openReport signs in on a link to one report, puts
 * the caller's answer in front of the report requests and returns the frame once its script has
 * run. Two tests pass the requests on to the demo server with a period added, and the third makes
 * up the reply itself.
 */
import { strFromU8, unzipSync } from 'fflate';
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { test } from 'node:test';
import { PDFDocument } from 'pdf-lib';
import type { Frame, Page, Route } from 'playwright-core';

import { dayText } from '../demo_server/world/clock';
import { DAY } from '../demo_server/world/days';
import { signIn, useDemonstration } from './harness';

const open = useDemonstration();

const LINK = `/?route=ReportView&params=${encodeURIComponent('{"reportId":"StartStopDetails"}')}`;
const NOW = Date.now();

/** A link carries no period. A whole week of the past is long enough on any day, and does not grow meanwhile. */
const ofPastWeek = (route: Route) =>
  route.continue({ url: `${route.request().url()}&date1=${dayText(NOW - 8 * DAY)}&date2=${dayText(NOW - 2 * DAY)}` });

/** Gives also what the report service was asked for, as "format start reload". */
async function openReport(answer: (route: Route, start: number) => Promise<void>) {
  const app = await open(LINK);
  const asked: string[] = [];
  // Set before signing in, because the link leads straight to the report and its first request
  // would otherwise go by unseen.
  await app.page.route(/[?&]rep=/, (route) => {
    const query = new URL(route.request().url()).searchParams;
    asked.push(['format', 'start', 'reload'].map((name) => query.get(name)).join(' '));
    return answer(route, Number(query.get('start')));
  });
  await signIn(app.page);
  await app.page.getByText('Fleet Intelligence Platform').waitFor({ state: 'detached' });
  const frame = await (await app.page.waitForSelector('iframe')).contentFrame();
  await frame!.waitForFunction('window.__vtFit');
  return { ...app, asked, frame: frame! };
}

const mode = (page: Page, name: string) => page.getByRole('radio', { name }).click();
/**
 * Pages count from 1 and nth from 0, so page 10 is nth(9).
 */
const pageNumber = (frame: Frame, number: number) => frame.locator('.jrPage').nth(number - 1);
const widthOfPage = async (frame: Frame) =>
  pageNumber(frame, 1).evaluate((first) => first.getBoundingClientRect().width);

test('a report is read page by page and as a table, and neither loses its place to the other', async () => {
  const { page, frame, asked, errors } = await openReport(ofPastWeek);
  const fitted = await widthOfPage(frame);
  assert.ok(fitted > 320 && fitted <= 360, `A page is ${fitted} px wide.`);
  await page.mouse.dblclick(180, 300);
  // The first double click must enlarge the page beyond twice the width of 360, and the second
  // must bring it back.
  await frame.waitForFunction('document.documentElement.scrollWidth > 720');
  await page.mouse.dblclick(180, 300);
  await frame.waitForFunction('document.documentElement.scrollWidth <= 360');
  // The number of faces loaded is 0 when the icon font is not declared, which fails the assertion.
  assert.ok(await frame.evaluate('document.fonts.load("9px icomoon", "\\ue700").then((fonts) => fonts.length)'));

  // Page 10 is the last of the first batch, so reaching it makes the viewer ask for the next, "pdf
  // 10 false". The place is noted only when page 20 is there, as pages still arriving could change
  // the layout.
  await pageNumber(frame, 10).evaluate((last) => last.scrollIntoView());
  await pageNumber(frame, 20).waitFor();
  const place = await frame.evaluate('scrollY');

  await mode(page, 'Data');
  const table = page.getByRole('table', { name: 'Trips Log' });
  const scrollToRow = async (number: number) => {
    const row = table.getByRole('rowheader', { name: String(number), exact: true });
    await row.evaluate((shown) => shown.scrollIntoView());
  };
  // Goes 1, 16, 31 and on to 211 instead of leaping, so that the next row is found even if only
  // rows near the visible ones are drawn. Row 211 lies beyond the first 200 and needs the second
  // batch, "json 200 false".
  for (let number = 1; number <= 211; number += 15) await scrollToRow(number);
  assert.ok((await table.getByRole('columnheader').first().boundingBox())!.y < 150, 'The header stays in sight.');

  await mode(page, 'HTML');
  await pageNumber(frame, 20).waitFor();
  assert.equal(await frame.evaluate('scrollY'), place);
  assert.deepEqual(asked.slice(0, 4), ['pdf 0 true', 'pdf 10 false', 'json 0 true', 'json 200 false']);
  // A request made twice would make the set smaller than the list, so returning to the pages must
  // not fetch them again.
  assert.equal(new Set(asked).size, asked.length);
  assert.deepEqual(errors, []);
});

test('the three exports arrive as files that a reader opens', async () => {
  const { page, errors } = await openReport(ofPastWeek);
  const exported = async (name: string) => {
    // The wait starts together with the click, since a download that began before it would be
    // missed.
    const [download] = await Promise.all([page.waitForEvent('download'), page.getByRole('button', { name }).click()]);
    assert.match(download.suggestedFilename(), new RegExp(`^Trips_Log_[\\d-]{10}_\\d{6}\\.${name.toLowerCase()}$`));
    return new Uint8Array(readFileSync(await download.path()));
  };

  // The page count of the file must also stand on the screen.
  const pages = (await PDFDocument.load(await exported('PDF'))).getPageCount();
  await page.getByText(String(pages), { exact: true }).waitFor();
  // A workbook is a zip archive, and the vehicle's name may be in any of its parts.
  const workbook = Object.values(unzipSync(await exported('XLSX')));
  assert.ok(workbook.some((part) => strFromU8(part).includes('LT 101')));
  assert.match(strFromU8(await exported('CSV')), /LT 101/);
  assert.deepEqual(errors, []);
});

/** Whatever of it works asks the witness for something. Only the picture may. */
const hostilePage = (witness: string) => `<table class="jrPage" style="width: 600px"><tr><td>
  <script>new Image().src = '${witness}/script'; parent.localStorage.clear()</script>
  <script src="${witness}/file.js"></script>
  <img src="data:," onerror="new Image().src = '${witness}/handler'; open('${witness}/window')">
  <META/http-equiv="refresh" content="0; url=${witness}/refresh">
  <iframe src="${witness}/frame"></iframe>
  <iframe srcdoc="&lt;meta http-equiv=refresh content='0; url=${witness}/inner'>"></iframe>
  <object data="${witness}/object" width="1" height="1"></object>
  <a class="bait" href="${witness}/link">Here</a>
  <A class="bait" target="_blank" href="${witness}/tab">Here</A>
  <svg width="60" height="20"><a href="${witness}/drawing"><rect class="bait" width="60" height="20" /></a></svg>
  <form action="${witness}/form"><button class="bait">Here</button></form>
  <img src="${witness}/picture" width="1" height="1">
</td></tr></table>`;

test('a hostile page reaches nothing, and pages too short to scroll still lead to the next', async (context) => {
  // On the demo server's host, so that the session's cookie is meant for it too.
  const seen = new Set<string>();
  const server = createServer(({ url, headers }, response) => {
    // Noting the cookie tells requests from the closed-off frame apart from those of the bare page
    // further down.
    seen.add(`${url}${headers.cookie ? ' with the cookie' : ''}`);
    // The 404 also makes the image "/last" fail, which ends the wait in takeBaits.
    response.writeHead(404, { Connection: 'close' }).end();
  });
  // No port is given, so the system picks a free one, known only once the server listens.
  await once(server.listen(0), 'listening');
  context.after(() => server.close().closeAllConnections());
  const witness = `http://localhost:${(server.address() as AddressInfo).port}`;
  // Dispatched events reach a bait wherever it lies. "/last" is asked for after them all and
  // proves that a request from this page does arrive, so the absence of the others means
  // something.
  const takeBaits = async (view: Frame) => {
    for (const bait of await view.locator('.bait').all()) await bait.dispatchEvent('click');
    await view.evaluate(`new Promise((done) => Object.assign(new Image(), { onerror: done, src: '${witness}/last' }))`);
  };

  // Each reply brings one page of three, so page 3 appears only if the short pages keep asking for
  // more.
  const json = { rows: [{ content: hostilePage(witness) }], totalCount: 3 };
  const { page, frame } = await openReport((route) => route.fulfill({ json }));
  await pageNumber(frame, 3).waitFor();
  await takeBaits(frame);
  assert.equal(await frame.evaluate('origin'), 'null');
  assert.deepEqual([...seen].sort(), ['/last', '/picture']);

  // A phone has no frame around the document: it must hold by itself, here even on the server's own origin.
  seen.clear();
  const bare = await page.context().newPage();
  // The server's page is opened first because setContent keeps the address, and with it the origin
  // and its cookie.
  await bare.goto(new URL('/demo', page.url()).href);
  await bare.setContent((await page.locator('iframe').getAttribute('srcdoc'))!);
  await takeBaits(bare.mainFrame());
  assert.deepEqual([...seen].sort(), ['/last with the cookie', '/picture with the cookie']);
  // The viewer and the bare page; a window or tab opened by a bait would be a third.
  assert.equal(page.context().pages().length, 2);
});
