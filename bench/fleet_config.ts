/** 2000 drivers and 2000 geozones, in Chromium: their first rows, and a letter typed into a search. */
import type { Browser, Page } from 'playwright-core';

import { openApp, pause, press, signIn, type DemoServer } from '../e2e/harness';
import { judgeFrames } from './_frames';
import { inBrowser } from './_in_browser';

const ZONES = Array.from({ length: 2000 }, (_, index) => ({
  id: index + 1,
  oid: index + 1,
  name: `Customer ${index + 1}`,
  vertex: `4.0${index},9.7,${100 + index}`,
  type: 1 + (index % 5),
  max_speed: index % 3 ? 0 : 30,
}));

async function measure(browser: Browser, server: DemoServer) {
  const { page } = await openApp(browser, `${server.url}/?route=Drivers`);
  await page.route(/frm=GeoZonesEdit&select=groups&task=list/, (route) => {
    const groups = Array.from({ length: 20 }, (_, at) => ZONES.filter(({ id }) => id % 20 === at));
    return route.fulfill({ json: groups.map((children, oid) => ({ oid, text: `Region ${oid}`, t: 100, children })) });
  });
  await page.route(/frm=SecurityRules&task=geoid/, (route) => route.fulfill({ json: { rows: ZONES } }));
  await signIn(page, 'large');
  // The fleet itself arrives meanwhile.
  await pause(5000);

  await judgeFirstRows(page, 'drivers', 'Drivers List', 'Search a driver...');
  await judgeSearch(page, 'drivers', 'Search a driver...');

  await page.goto(`${server.url}/?route=Tools`);
  await pause(5000);
  await judgeFirstRows(page, 'geozones', 'Edit Geozones', 'New group');

  await page.goto(`${server.url}/?route=SecurityRules`);
  await press(page, 'Add');
  await page.getByRole('radio', { name: 'Geozone', exact: true }).click();
  await press(page, /Select\.\.\.$/);
  await judgeSearch(page, 'the geozones of a rule', 'Search…');
}

/** Opened from its menu; the module of the screen is there after the first time. */
async function judgeFirstRows(page: Page, what: string, entry: string, landmark: string) {
  const open = async () => {
    await press(page, new RegExp(`^${entry}`));
    await page.getByLabel(landmark).last().waitFor();
    await pause(1500);
  };
  await open();
  await judgeFrames(page, `the first rows of 2000 ${what} show`, open, {
    before: async () => {
      await press(page, 'Back');
      await pause(1000);
    },
  });
}

async function judgeSearch(page: Page, what: string, label: string) {
  await page.getByLabel(label).last().focus();
  await pause(1000);
  await judgeFrames(page, `${what} are searched`, async () => {
    await page.keyboard.type('12', { delay: 300 });
    for (let letter = 0; letter < 2; letter++) await page.keyboard.press('Backspace', { delay: 300 });
  });
}

inBrowser(measure);
