/** npm run shots: pictures of one screen, as a user of the demonstration sees it. */
import { spawnSync } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { parseArgs } from 'node:util';
import type { Browser, Page } from 'playwright-core';

import { launchBrowser, openApp, pause, signIn, startDemoServer } from '../e2e/harness';
import { sampleOf } from '../e2e/samples';
import { readLink } from '../src/shell/navigator/link';
import { giveUp, root } from './lib.mjs';

/**
 * The defaults named in this text are typed by hand: parseArgs below holds the ones that count, so
 * change both together.
 */
const HELP = `npm run shots -- ROUTE [PARAMS] [options]

Signs in, opens the route and saves a picture in the light and in the dark theme.
ROUTE is a name of the route tables, a tab, or Login or PhoneLogin. PARAMS is JSON: '{"vindex":102}'.
Without PARAMS and --user, the route's sample in e2e/samples.ts is taken.

  --user NAME    who signs in, with the password "demo": demo, admin, partner, guard, public, large, client1 …
  --size WxH     of the window, 360x780 by default
  --lang CODE    language of the phone, "en" by default
  --press NAME   presses the control of this accessible name before the picture; may be given again, pressed in turn
  --wait MS      waits so long before each picture, 1500 by default
  --url ADDRESS  takes a running server, instead of building the application and starting one
  --out FOLDER   where the pictures go, "shots" by default
  --name TEXT    begins the pictures' names, the route by default
  --full         the whole length of a page that scrolls`;

/**
 * Parsing is strict unless told otherwise: an unknown option throws here, before the help can be
 * shown.
 */
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    user: { type: 'string' },
    size: { type: 'string', default: '360x780' },
    lang: { type: 'string', default: 'en' },
    press: { type: 'string', multiple: true, default: [] },
    wait: { type: 'string', default: '1500' },
    url: { type: 'string' },
    out: { type: 'string', default: 'shots' },
    name: { type: 'string' },
    full: { type: 'boolean', default: false },
    help: { type: 'boolean', default: false },
  },
});
const [route, givenParams] = positionals;
/**
 * This runs before the check for a missing route, hence the empty name.
 */
const sample = sampleOf(route ?? '', Date.now());
/**
 * Parameters and user fall back separately: with PARAMS alone, the sample's user still signs in.
 * Without any parameters stringify gives undefined, which the later "?? '{}'" catches.
 */
const params = givenParams ?? JSON.stringify(sample.params);
const user = values.user ?? sample.user ?? 'demo';
/**
 * "360x780" gives 360 and 780. "360" leaves the height at 0 and "axb" gives NaN twice, so one test
 * for falsy values below refuses both.
 */
const [width = 0, height = 0] = values.size.split('x').map(Number);
if (values.help || !route) {
  console.log(HELP);
  process.exit(route || values.help ? 0 : 1);
}
if (!width || !height) giveUp(`--size is WIDTHxHEIGHT, such as 360x780, not "${values.size}".`);
// Has to come before the two JSON.parse calls below, which would throw a bare syntax error.
if (params && !isJson(params)) giveUp(`The parameters are no JSON: ${params}`);
const carried = readLink(route, JSON.parse(params ?? '{}'));
/**
 * Compares names only, so a value that readLink changes goes unnoticed. A lost name brings a
 * notice, and the pictures are still taken.
 */
const lost = Object.keys(JSON.parse(params ?? '{}')).filter((name) => !(name in carried));
if (lost.length) console.log(`A link does not carry ${lost.join(', ')}: see src/shell/navigator/link.ts.`);

if (!isRoute(route)) giveUp(`No screen is called "${route}": the names stand in the routes.ts files.`);

const wait = Number(values.wait);

takePictures().then(
  () => process.exit(),
  (error: unknown) => giveUp(error instanceof Error ? error.message : String(error)),
);

async function takePictures() {
  // fetch rejects only when no response comes: a 404 counts as an answer too.
  if (values.url && !(await fetch(values.url).catch(() => undefined))) {
    giveUp(`Nothing answers at ${values.url}: start the server, or leave --url out.`);
  }
  // The empty stop lets the cleanup below treat both cases alike, and leaves a server given by
  // --url running.
  const server = values.url ? { url: values.url, stop() {} } : await startDemoServer();
  const browser = await launchBrowser();
  try {
    const { page, errors } = await openRoute(browser, server.url);
    // Pressed once, before both themes: the page isn't loaded again, so the dark picture shows the
    // same state as the light one.
    for (const name of values.press) {
      await control(page, name).click();
      await pause(500);
    }
    mkdirSync(path.resolve(root, values.out), { recursive: true });
    for (const theme of ['light', 'dark'] as const) {
      await page.emulateMedia({ colorScheme: theme });
      // Comes on top of the wait in openRoute: by default the light picture is taken at least 3000
      // ms after the splash has gone, the dark one 1500 ms later.
      await pause(wait);
      // An absolute --out replaces the root, a relative one lies under it.
      const file = path.resolve(root, values.out, `${values.name ?? route}-${theme}.png`);
      await page.screenshot({ path: file, fullPage: values.full });
      console.log(path.relative(process.cwd(), file));
    }
    // Errors of the page are printed once each and don't change the exit code.
    for (const error of new Set(errors)) console.log(`error in the page: ${error}`);
  } finally {
    await browser.close();
    server.stop();
  }
}

async function openRoute(browser: Browser, url: string) {
  const address = new URL(url);
  if (route) address.searchParams.set('route', route);
  if (params) address.searchParams.set('params', params);
  const app = await openApp(browser, String(address), {
    viewport: { width, height },
    locale: values.lang.replace('_', '-'),
    colorScheme: 'light',
  });
  // These two screens are pictured signed out, so a text box, not a sign-in, shows that they are
  // ready.
  const forGuests = route === 'Login' || route === 'PhoneLogin';
  if (forGuests) await app.page.getByRole('textbox').first().waitFor();
  else {
    await signIn(app.page, user).catch(() => {
      throw new Error(`"${user}" did not get in with the password "demo"; the page /demo lists who can.`);
    });
  }
  // The splash lies over the first seconds.
  await app.page.getByText('Fleet Intelligence Platform').waitFor({ state: 'detached' });
  await pause(wait);
  return app;
}

/** The topmost control of that name: a browser keeps the screens below in the page. */
function control(page: Page, name: string) {
  const exact = true;
  // An element found in several of these ways counts once. Hidden ones must be dropped before
  // last(), which goes by the order in the document.
  return page
    .getByRole('button', { name, exact })
    .or(page.getByLabel(name, { exact }))
    .or(page.getByText(name, { exact }))
    .filter({ visible: true })
    .last();
}

/** The application shows its home screen for a name that it doesn't know, and the pictures would look all right. */
function isRoute(name: string) {
  // Finds an indented entry such as "  Name: {" or "  Name: undefined", but not "  Name: string".
  // Git's own "*" also crosses folders, and --untracked includes route files not yet added.
  const entry = ['grep', '--quiet', '--untracked', '-E', `^ +${name}: ([{(]|undefined)`, '--', 'src/*routes.ts'];
  // Status 1 means that git grep found nothing. Other failures, such as a missing git, let the
  // name pass.
  return /^(Phone)?Login$/.test(name) || spawnSync('git', entry, { cwd: root }).status !== 1;
}

function isJson(source: string) {
  try {
    JSON.parse(source);
    return true;
  } catch {
    return false;
  }
}
