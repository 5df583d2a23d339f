/*
 * Checks that a user's choices outlive a reload: language, theme, vibration and time zone in one
 * test, the public mode in the other. Both sign in once, change something, reload and look for it
 * without signing in again.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { answer, signIn, useDemonstration } from './harness';

const open = useDemonstration();
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

test('language, theme, alerts and the account’s time zone stay as the user set them', async () => {
  const { page, errors } = await open('/?route=SettingsDisplay');
  await signIn(page);
  await page.getByRole('tab', { name: 'Display' }).click();
  await button(page, 'Time zone: GMT+1').click();
  await page.getByRole('radio', { name: 'GMT+3' }).click();
  await button(page, 'Save').click();
  await page.getByText('Preferences saved').waitFor();
  await button(page, 'OK').click();

  await button(page, 'Language: Auto').click();
  await page.getByRole('radio', { name: /^Français$/ }).click();
  // The labels are French from here on, as the new language applies without a reload.
  await page.getByRole('radio', { name: 'Mode sombre' }).click();
  await page.getByRole('switch', { name: 'Vibration des alertes' }).click();
  // Waits for the switch to turn, since a reload right after the press could overtake it.
  await page.getByRole('switch', { name: 'Vibration des alertes', checked: false }).waitFor();

  await page.reload();
  await page.getByRole('tab', { name: 'Affichage' }).click();
  await button(page, 'Langue: Français').waitFor();
  await button(page, 'Fuseau horaire: GMT+3').waitFor();
  await page.getByRole('radio', { name: 'Mode sombre', checked: true }).waitFor();
  await page.getByRole('switch', { name: 'Vibration des alertes', checked: false }).waitFor();
  // Never touched, so it must still be on: switching vibration off leaves sound alone.
  await page.getByRole('switch', { name: 'Son des alertes', checked: true }).waitFor();
  assert.deepEqual(errors, []);
});

test('who chose the public mode finds it after a reload, and may go back', async () => {
  const { page } = await open();
  await signIn(page);
  const vehicles = page.getByRole('tab', { name: 'Vehicles' });
  // The feed pushes the switch down, and a browser drops a press whose control has moved away from under it.
  const feed = page.getByText('Invite a friend');
  await vehicles.waitFor();
  await feed.waitFor();
  await button(page, 'Switch to public mode').click();
  await answer(page, 'Switch to Pro mode', 'Confirm');
  await vehicles.waitFor({ state: 'detached' });
  await page.reload();
  await feed.waitFor();
  // Finding this button after the reload is the proof that the public mode was kept.
  await button(page, 'Switch to Pro mode').click();
  await vehicles.waitFor();
});
