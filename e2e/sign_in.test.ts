/*
 * Covers the ways into the application and out of it: password, code by SMS, a partner acting as a
 * client, a session ended by the server, and windows that share a browser. Three more tests spoil
 * the script of the account switch screen, each differently, and expect a way back by retry,
 * reload or restart. They set their route before openAccountSwitch, because a script that is
 * already loaded would not be fetched again.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { signIn, useDemonstration } from './harness';

const open = useDemonstration();
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const tab = (page: Page, name: string) => page.getByRole('tab', { name });

test('a newcomer signs in by password, looks around and is still signed in after a reload', async () => {
  const { page, errors } = await open();
  await page.getByText('Fleet Intelligence Platform').waitFor();

  // The splash is still there, and lets every touch through.
  await signInWrongly(page);
  await page.getByText('Identifiant ou mot de passe incorrect').click();
  await page.getByText('Identifiant ou mot de passe incorrect').waitFor({ state: 'detached' });

  await signIn(page);
  for (const name of ['Map', 'Vehicles', 'Drive', 'More', 'Home']) {
    await tab(page, name).click();
    // Waits for the tab to be marked as selected, so a press without effect fails here.
    await page.locator(`[role=tab][aria-selected=true]`, { hasText: name }).waitFor();
  }
  await page.reload();
  await tab(page, 'Home').waitFor();
  assert.deepEqual(errors, []);
});

test('a registered number signs in by the code sent to it', async () => {
  const { page } = await open();
  await button(page, 'Sign in by SMS').first().click();
  // The x and the tenth digit must drop out: 69000x01009 is shown as 690000100.
  await page.getByLabel('Phone number').fill('69000x01009');
  await button(page, 'Receive SMS code').click();
  await page.getByText('Code sent to 690000100').waitFor();
  await page.getByLabel('Verification code').fill('000000');
  await button(page, 'Verify').click();
  await page.getByText('Code incorrect').waitFor();
  await page.getByLabel('Verification code').fill('123456');
  await button(page, 'Verify').click();
  await tab(page, 'Home').waitFor();
});

test('a partner continues as one of its clients', async () => {
  const { page } = await open('/?route=AccountSwitch');
  await signIn(page, 'partner');
  await page.getByPlaceholder('Search an account...').fill('1003');
  // Set up before the press and awaited after it, so that a request sent at once is not missed.
  const asClient = page.waitForRequest((request) => request.url().includes('acc_id=1003'));
  await button(page, /ID 1003/).click();
  await asClient;
  await page.getByText('Select an account').waitFor({ state: 'detached' });
  await tab(page, 'Home').waitFor();
});

test("a session that the server ends leaves neither its open question nor its password in the browser's cache", async () => {
  const { page } = await open('/?route=RealTime&params={"vindex":101}');
  const signingIn = page.waitForRequest(/auth_p=/);
  // Resolves with the first frame that the socket receives, and must be set up before signing in
  // opens it.
  const connected = page.waitForEvent('websocket').then((socket) => socket.waitForEvent('framereceived'));
  await signIn(page);
  // The browser adds this by itself to a request that goes around its cache.
  assert.equal(await (await signingIn).headerValue('pragma'), 'no-cache');

  await page.getByRole('button', { name: 'Immobilize', exact: true }).click();
  await page.getByRole('alertdialog').waitFor();
  // The sign-out is pushed over this connection, so it has to be up before the push is asked for.
  await connected;
  // page.request shares the cookies of the page, so the call belongs to the same session.
  await page.request.get(new URL('/demo/push?line=LOGOUT', page.url()).href);
  await page.getByLabel('Username or email').waitFor();
  assert.equal(await page.getByRole('alertdialog').count(), 0);
});

test('a page that does not load can be asked for again', async () => {
  const { page } = await open();
  const chunk = '**/account_switch_screen-*.js';
  await page.route(chunk, (route) => route.abort());
  await openAccountSwitch(page);
  await page.getByText('This page could not be loaded').waitFor();
  // Lifted before the retry, so that the second attempt gets the real script.
  await page.unroute(chunk);
  await button(page, 'Retry').click();
  await page.getByText('Select an account').waitFor();
});

test('a window whose files are gone from the server loads itself anew', async () => {
  const { page } = await open();
  const chunk = '**/account_switch_screen-*.js';
  await page.route(chunk, (route) => route.fulfill({ status: 404 }));
  await openAccountSwitch(page);
  // This retry still meets the 404, and only then is the reload offered. An aborted request, as in
  // the test above, needs no more than a retry.
  await button(page, 'Retry').click();
  await button(page, 'Reload').waitFor();
  await page.unroute(chunk);
  // The load event tells a reload of the whole window from a mere second try at the script.
  const loaded = page.waitForEvent('load');
  await button(page, 'Reload').click();
  await loaded;
  await page.getByText('Select an account').waitFor();
});

test("two windows stay in their accounts over a reload, and one's sign-out ends both, but nobody else's", async () => {
  const { page: one } = await open();
  await one.getByLabel('Username or email').waitFor();
  // Windows of one context share cookies and local storage, so an account remembered only there
  // would be the same for all of them. This one opens while nobody is signed in and therefore gets
  // the form.
  const guard = await one.context().newPage();
  await guard.goto(one.url());
  await signIn(guard, 'guard');
  await signIn(one, 'partner');
  await tab(one, 'Home').waitFor();
  // Opened after the partner's sign-in, it needs none of its own and goes on to become a client.
  const other = await one.context().newPage();
  await other.goto(new URL('/?route=AccountSwitch', one.url()).href);
  await other.getByRole('button', { name: /^Transports du Levant, ID/ }).click();
  await other.getByText('Select an account').waitFor({ state: 'detached' });

  // Reloads the window and reads the account from the first matching request, so each call also
  // tests that the account survives a reload.
  const speaksFor = async (page: Page) => {
    const asked = page.waitForRequest(/sys=(GetLS|CheckAuth)/);
    await page.reload();
    return new URL((await asked).url()).searchParams.get('acc_id');
  };
  assert.equal(await speaksFor(one), '50');
  assert.notEqual(await speaksFor(other), '50');

  await tab(one, 'More').click();
  await button(one, 'Logout').click();
  // The other window must show the form without being touched or reloaded.
  await other.getByLabel('Username or email').waitFor();
  assert.equal(await speaksFor(guard), '300');
});

test('a screen that fails to draw gives way to a message, from which the application starts anew', async () => {
  const { page } = await open();
  await page.route('**/account_switch_screen-*.js', async (route) => {
    const source = await (await route.fetch()).text();
    // Puts an expression that throws in place of the quoted title, so the script still loads and
    // fails only when the title is needed. The \1 asks for the same quote at both ends.
    const body = source.replace(/(["'])Select an account\1/, '(()=>{throw new Error("A drawing went wrong")})()');
    // If the title were no longer found, the screen would stay whole; this says so at once.
    assert.notEqual(body, source);
    await route.fulfill({ body, contentType: 'text/javascript' });
  });
  await openAccountSwitch(page);
  await page.getByText('A drawing went wrong').waitFor();
  await button(page, 'Reessayer').click();
  await tab(page, 'Home').waitFor();
});

async function signInWrongly(page: Page) {
  await page.getByLabel('Username or email').fill('demo');
  await page.getByLabel('Password', { exact: true }).fill('wrong');
  await button(page, 'Sign in').first().click();
}

async function openAccountSwitch(page: Page) {
  await page.goto(new URL('/?route=AccountSwitch', page.url()).href);
  await signIn(page, 'partner');
}
