/**
 * The live map with 3000 vehicles, in Chromium: a publication that changes 100 of them draws these 100 again at most
 * and holds up no frame, and the fleet that the device kept shows as soon as there is a map.
 */
import type { Browser, Page, WebSocketRoute } from 'playwright-core';

import { openApp, pause, signIn, type DemoServer } from '../e2e/harness';
import { inBrowser } from './_in_browser';
import { holdSocket, judge, longestTask, readFleet, type Vehicle } from './_live_fleet';

const CHANGED = 100;
const LONGEST_FRAME = 50;
const FIRST_SHOWING = 300;

/** Close enough for every vehicle to stand alone, over the busiest part of the demonstration's city. */
const VIEW = { latitude: 4.045, longitude: 9.7, latitudeDelta: 0.05, longitudeDelta: 0.03 };

/** What the page notes about itself. */
interface Notes {
  ready: number;
  last: number;
  counts: boolean;
  redrawn: Set<Element>;
}

/** What React keeps of one component or element. */
interface Fiber {
  type: unknown;
  flags: number;
  stateNode: unknown;
  child: Fiber | null;
  sibling: Fiber | null;
  alternate: Fiber | null;
}

async function measure(browser: Browser, server: DemoServer) {
  const { page } = await openApp(browser, 'about:blank');
  await page.addInitScript(takeNotes);
  const socket = await holdSocket(page);
  const fleet = readFleet(page);
  await page.goto(server.url);
  await signIn(page, 'large');
  const vehicles = await fleet;
  await storeView(page);
  await measureFirstShowing(page);
  await measurePublication(page, browser, socket, vehicles);
}

/**
 * From here on the server gives no fleet: only what the device kept can show, and nothing but the bursts changes it. The
 * best of three openings counts, the one that other programs disturbed least.
 */
async function measureFirstShowing(page: Page) {
  await page.route(/LocateGroups/, (route) => route.abort());
  let best = Infinity;
  for (let opening = 0; opening < 3; opening++) {
    await page.reload();
    await openMap(page);
    const { ready, last } = await page.evaluate(() => (window as unknown as { notes: Notes }).notes);
    best = Math.min(best, last - ready);
  }
  judge('the stored fleet shows after the map is ready', best, FIRST_SHOWING, ' ms');
}

async function measurePublication(page: Page, browser: Browser, socket: () => WebSocketRoute, vehicles: Vehicle[]) {
  await pause(3000);
  const inView = vehicles.filter(
    ({ lt, lg }) => Math.abs(lt - VIEW.latitude) < 0.015 && Math.abs(lg - VIEW.longitude) < 0.012,
  );
  if (inView.length < CHANGED) throw new Error(`Only ${inView.length} vehicles are in view.`);

  // Counting takes time itself, so that a burst of its own is measured.
  for (const counts of [true, false]) {
    await page.evaluate((on) => {
      const { notes } = window as unknown as { notes: Notes };
      notes.counts = on;
    }, counts);
    if (!counts) await browser.startTracing(page, { categories: ['toplevel'] });
    inView.slice(0, CHANGED).forEach(({ vindex, lt, lg }, position) => {
      const place = {
        lt: lt + (counts ? 0.0004 : 0.0008),
        lg: lg + 0.0003,
        dir: (position * 37 + Number(counts)) % 360,
      };
      const news = { ...place, spe: 42, dt: '2099-01-01 00:00:00', cnx: 1, rmode: 1, spcss: 'trk_play' };
      socket().send(`POSITION|${vindex}|${JSON.stringify(news)}`);
    });
    await pause(5000);
  }
  const longest = longestTask(await browser.stopTracing());
  const seen = await page.evaluate(() => {
    const { notes } = window as unknown as { notes: Notes };
    const drawn = document.querySelectorAll('.map-stage .map-spot').length;
    return { drawn, redrawn: notes.redrawn.size };
  });
  console.log(`${seen.drawn} markers are on the map`);
  if (!seen.redrawn) throw new Error('The burst did not reach the map.');
  judge(`markers drawn again for ${CHANGED} changed vehicles`, seen.redrawn, CHANGED);
  judge('longest frame', longest, LONGEST_FRAME, ' ms');
}

async function openMap(page: Page) {
  await page.getByText('Map', { exact: true }).last().click();
  await page.locator('.map-spot').first().waitFor({ state: 'attached' });
  await pause(1500);
}

/** Runs in the page: when the map and its vehicles appear, and which markers are drawn again. */
function takeNotes() {
  const notes: Notes = { ready: 0, last: 0, counts: false, redrawn: new Set() };
  Object.assign(window, { notes });
  new MutationObserver((changes) => {
    const now = performance.now();
    for (const added of changes.flatMap((change) => Array.from(change.addedNodes))) {
      if (!(added instanceof Element)) continue;
      if (added.matches('.map-stage') || added.querySelector('.map-stage')) notes.ready = now;
      if (added.matches('.map-spot') || added.querySelector('.map-spot')) notes.last = now;
    }
  }).observe(document, { subtree: true, childList: true });

  // The methods of objects, since the compiler adds a helper to functions by name that the page doesn't have.
  const watch = {
    /** Goes down where React has drawn something anew. A marker's component draws the marker's element itself. */
    compare(fiber: Fiber, before: Fiber | null) {
      if (fiber === before) return;
      const element = fiber.child?.stateNode;
      if (
        typeof fiber.type !== 'string' &&
        fiber.flags & 1 &&
        element instanceof Element &&
        element.matches('.map-spot')
      )
        notes.redrawn.add(element);
      if (before && fiber.child === before.child) return;
      for (let child = fiber.child; child; child = child.sibling) watch.compare(child, child.alternate);
    },
  };
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      renderers: new Map(),
      inject() {
        return 1;
      },
      onCommitFiberUnmount() {},
      onCommitFiberRoot(_id: number, { current }: { current: Fiber }) {
        if (notes.counts) watch.compare(current, current.alternate);
      },
    },
  });
}

/** Leaves the map as if the user had last looked at the city's middle, once the device has kept the fleet. */
async function storeView(page: Page) {
  const store = (view?: string) =>
    page.evaluate(
      (stored) =>
        new Promise<boolean>((done) => {
          const opened = indexedDB.open('keyval-store');
          opened.onsuccess = () => {
            const change = opened.result.transaction('keyval', 'readwrite');
            const held = change.objectStore('keyval');
            const keys = held.getAllKeys();
            if (stored) held.put(stored, 'torvane_map_state');
            change.oncomplete = () => done(keys.result.some((key) => String(key).startsWith('torvane_vehicles_')));
          };
        }),
      view,
    );
  while (!(await store())) await pause(200);
  await store(JSON.stringify({ region: VIEW, mapType: 'standard', showsTraffic: false }));
}

inBrowser(measure);
