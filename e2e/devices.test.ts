import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { answer, button, signIn, useDemonstration } from './harness';

const open = useDemonstration();

const field = (page: Page, label: string) => page.getByLabel(label, { exact: true }).filter({ visible: true }).last();

async function choose(page: Page, from: string | RegExp, option: string | RegExp) {
  await button(page, from).click();
  await page.getByRole('radio', { name: option, exact: true }).filter({ visible: true }).last().click();
}

test('an installer finds a tracker, changes its SIM card and service mode, and finds them changed', async () => {
  const { page, errors } = await open('/?route=DevicesMenu');
  await signIn(page, 'partner');
  await button(page, /^Fleet/).click();
  await button(page, /^LT 106 BV/).click();
  await field(page, 'SIM number').fill('+237650123456');
  await page.getByRole('radio', { name: 'Reporting' }).click();
  await choose(page, /^Service mode/, 'Entreprise - Brisko');
  await button(page, 'Save').click();
  await page.getByText('Configuration saved').waitFor();
  await page.getByText('2:30 Minutes').filter({ visible: true }).waitFor();

  // The one of the header: the other goes back a step.
  await page.getByRole('button', { name: 'Back' }).filter({ visible: true }).first().click();
  await field(page, 'Plate, serial, SIM or model...').fill('650123456');
  await page.keyboard.press('Enter');
  await button(page, /^LT 106 BV.*\+237650123456/s).waitFor();
  assert.deepEqual(errors, []);
});

test('a device profile is made, filled from the catalogue and pushed to trackers of its model', async () => {
  const { page, errors } = await open('/?route=DeviceProfiles');
  await signIn(page);
  await button(page, 'Add').click();
  await choose(page, /^Device type: Select/, /GPS/);
  await choose(page, /^Device model/, 'TX-12');
  await field(page, 'Name').fill('School buses');
  await button(page, 'Save').click();
  await button(page, /^School buses/).click();
  await button(page, 'Add').click();
  await choose(page, /^Setting/, /^Interval while parked/);
  await field(page, 'Value').fill('45');
  await button(page, 'Save').click();
  await button(page, /^Interval while parked.*45/s).waitFor();

  await button(page, 'Apply to vehicles').click();
  await field(page, 'Search a vehicle...').fill('LT 107 AV');
  await page.getByRole('checkbox', { name: /^LT 107 AV/ }).click();
  await button(page, /^Apply \(1\)/).click();
  await answer(page, 'device will be reconfigured.', 'Apply');
  await answer(page, '1 devices queued for reconfiguration.', 'OK');
  assert.deepEqual(errors, []);
});

test('the hotline adds an SMS gateway and finds it again; who may not is asked nothing', async () => {
  const { page, errors } = await open('/?route=HotlineSmsGateways');
  await signIn(page, 'admin');
  await button(page, 'Add').click();
  await field(page, 'Name').fill('Night route');
  await choose(page, /^Engine/, /Baobab/);
  await field(page, 'API key').fill('k-1234');
  await button(page, 'Save').click();
  await button(page, /^Night route/).waitFor();
  await page.reload();
  await button(page, /^Night route/).waitFor();
  assert.deepEqual(errors, []);

  const other = await open('/?route=HotlineSmsGateways');
  const asked: string[] = [];
  other.page.on('request', (request) => asked.push(request.url()));
  await signIn(other.page, 'assistant');
  await other.page.getByText('Reserved access').waitFor();
  assert.deepEqual(
    asked.filter((address) => /SmsGateway/.test(address)),
    [],
  );
});
