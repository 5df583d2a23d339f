import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { answer, button, signIn, type, useDemonstration } from './harness';

const open = useDemonstration();

const choice = (page: Page, name: string | RegExp) =>
  page.getByRole('radio', { name, exact: true }).filter({ visible: true }).last();

/** The calendar of an account without tasks, whose clock says so in its zone. */
async function openNew(user: string, timezoneId: string, time: string) {
  const { page, errors } = await open('/?route=Calendar', { timezoneId });
  await page.clock.install({ time });
  await page.reload();
  await signIn(page, user);
  await button(page, 'Create my first task').click();
  await button(page, 'Start').click();
  return { page, errors };
}

interface NewTask {
  name: string;
  trigger?: 'Odometer' | 'Engine hours';
  /** How the wizard's second page is filled in further. */
  fill: () => Promise<void>;
  /** A group of vehicles. */
  group?: string;
}

/** From the wizard's question for the trigger to the calendar. */
async function make(page: Page, { name, trigger, fill, group }: NewTask) {
  if (trigger) await choice(page, trigger).click();
  await button(page, 'Next').click();
  await type(page, 'Task name', name);
  await fill();
  await button(page, 'Next').click();
  if (group) {
    await button(page, /^Vehicles: /).click();
    await page.getByRole('checkbox', { name: group }).click();
    await button(page, 'Confirm').click();
  }
  await button(page, 'Next').click();
  await button(page, 'Next').click();
  const create = button(page, 'Create task');
  await create.waitFor();
  // A touch that comes sooner is taken for the rest of a double tap.
  await page.clock.fastForward(500);
  await create.click();
  await create.waitFor({ state: 'detached' });
}

/** The tasks as the server gives them the next time, or the first time after it has carried something out. */
async function nextList(page: Page, after?: 'update' | 'close') {
  if (after) await page.waitForResponse(new RegExp(`frm=TasksEdit&task=${after}`));
  const response = await page.waitForResponse(/frm=TasksEdit&task=list/);
  return ((await response.json()) as { rows: Record<string, unknown>[] }).rows;
}

// Clocks go forward in New York the night after.
for (const [user, zone, time] of [
  ['client1', 'Africa/Douala', '2026-03-07T00:05:00+01:00'],
  ['client2', 'America/New_York', '2026-03-07T00:05:00-05:00'],
  ['client3', 'Asia/Tokyo', '2026-03-07T00:05:00+09:00'],
] as const) {
  test(`tasks fall due on the day that was chosen, five past midnight in ${zone}`, async () => {
    const { page, errors } = await openNew(user, zone, time);
    const due = (day: string) => button(page, `Due date: ${day}`).waitFor();
    await make(page, { name: 'Insurance', fill: () => due('03/07/2026') });
    await choice(page, 'Today: 1').waitFor();
    await button(page, /^Insurance 03\/07\/2026 Aujourd'hui/).waitFor();

    await choice(page, 'Saturday, March 14').click();
    await button(page, 'Add').click();
    await make(page, { name: 'Oil change', fill: () => due('03/14/2026') });
    await choice(page, 'Soon: 1').waitFor();
    await button(page, /^Oil change 03\/14\/2026 J-7/).click();

    await button(page, 'Due date: 03/14/2026').click();
    await page.getByRole('textbox', { name: 'Due date' }).fill('2026-03-15');
    await button(page, 'OK').click();
    await due('03/15/2026');
    const stored = nextList(page, 'update');
    await button(page, 'Save').click();
    assert.deepEqual(
      (await stored).map(({ date_issue }) => String(date_issue).slice(0, 10)),
      ['2026-03-07', '2026-03-15'],
    );
    await choice(page, 'Upcoming: 1').waitFor();
    await choice(page, 'Sunday, March 15, 1 task(s)').click();
    await button(page, /^Oil change 03\/15\/2026 J-8/).waitFor();
    assert.deepEqual(errors, []);
  });
}

test('tasks by date, kilometres and engine hours are made, changed, completed and reopened', async () => {
  const { page, errors } = await openNew('client4', 'Africa/Douala', '2026-03-10T10:00:00+01:00');
  const tab = (name: string) => page.getByRole('tab', { name }).click();
  await make(page, { name: 'Inspection', fill: async () => undefined });
  await button(page, 'Add').click();
  await make(page, {
    name: 'Tyres',
    trigger: 'Odometer',
    group: 'Taxis',
    fill: () => type(page, 'Odometer threshold (km)', '40,000'),
  });
  await button(page, 'Add').click();
  await make(page, {
    name: 'Crane',
    trigger: 'Engine hours',
    group: 'Taxis',
    fill: async () => {
      await choice(page, 'Absolute value').click();
      await type(page, 'Target engine hours', '2000');
    },
  });
  await choice(page, 'Ongoing: 2').waitFor();
  await choice(page, 'Today: 1').waitFor();
  await button(page, /^Crane 2000 h/).waitFor();

  await button(page, /^Tyres \+40000 km/).click();
  await type(page, 'Odometer threshold (km)', '45000');
  await button(page, 'Save').click();
  await button(page, /^Tyres \+45000 km/).waitFor();

  await button(page, /^Inspection/).click();
  await button(page, 'Mark as completed').click();
  await type(page, 'Completion report', 'New plates');
  const stored = nextList(page, 'close');
  await button(page, 'Confirm completion').click();
  assert.equal((await stored)[0]!.report, 'New plates');
  await page.getByText('No task on this day.').waitFor();
  await choice(page, 'Today: 0').waitFor();

  await tab('Completed');
  await button(page, /^Inspection .* Done$/).click();
  await button(page, 'Reopen task').click();
  await page.getByText('No completed task.').waitFor();
  await tab('Calendar');
  await choice(page, 'Tuesday, March 10, 1 task(s)').waitFor();
  await button(page, /^Inspection/).waitFor();
  assert.deepEqual(errors, []);
});

test('a task that is opened and saved as it is stays as it is', async () => {
  const { page, errors } = await open('/?route=Calendar');
  const first = nextList(page);
  await signIn(page);
  const before = await first;
  const save = async (task: RegExp, recipients: string) => {
    await button(page, task).click();
    // The stored addresses and numbers have been told apart.
    await button(page, `Recipients: ${recipients}`).waitFor();
    const stored = nextList(page, 'update');
    await button(page, 'Save').click();
    assert.deepEqual(await stored, before);
  };
  await page.getByRole('tab', { name: 'All' }).click();
  // A number with blanks, and a vehicle with a comma in its name.
  await save(/^Vidange moteur/, '1 selected');
  // Three numbers in two texts.
  await save(/^Visite technique/, '1 selected');
  // Overdue by its kilometres.
  await choice(page, /^Overdue: /).click();
  await save(/^Courroie de distribution/, 'Select...');
  assert.deepEqual(errors, []);
});

test('a reminder of the server leads to the calendar', async () => {
  const { page, errors } = await open();
  const connected = page.waitForEvent('websocket').then((socket) => socket.waitForEvent('framereceived'));
  await signIn(page);
  await connected;
  await page.request.get(new URL('/demo/push?line=TASK|DUE_TODAY|7|Oil change|LT 101', page.url()).href);
  await answer(page, /Oil change.*LT 101/s, 'View');
  await page.getByRole('heading', { name: 'Calendar & Tasks' }).waitFor();
  await page.getByRole('tab', { name: 'Completed' }).waitFor();
  assert.deepEqual(errors, []);
});
