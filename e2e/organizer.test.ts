/*
 * Plays whole pieces of work through the organizer and the payroll: an activity shared between two
 * users, a letter, a task, mail turned into tasks, and a Sunday's pay. Each test opens the app at
 * a route, signs in and builds its own records, then reads them back from another page, list or
 * session to prove that they were kept. The steps depend on their order, since later ones look for
 * the names and amounts typed before. At the end, the errors gathered along the way must be none,
 * apart from the blocked scripts expected in the payslip test.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';

import { answer, button, choose, press, shows, signIn, type, useDemonstration } from './harness';

const open = useDemonstration();

/**
 * Loads the app anew at the route, on the same host and port; the tests go on afterwards without
 * signing in again.
 */
const visit = (page: Page, route: string) => page.goto(new URL(`/?route=${route}`, page.url()).href);

test('an activity reaches the colleague who may see it, and his answer comes back', async () => {
  const { page, errors } = await open('/?route=OrganizerMenu');
  await signIn(page);
  await press(page, /^Activity Types/);
  await press(page, 'Add');
  await type(page, 'Name', 'Night fitting');
  await choose(page, 'Technical');
  await type(page, 'Amount', '7500');
  await press(page, 'Save');
  // The amount typed as 7500 is shown grouped, as 7,500.
  await button(page, /^Night fitting Technical 7,500/).waitFor();
  await press(page, 'Back');

  await press(page, /^Activities/);
  await press(page, 'Add');
  // The pattern /./ takes whichever option has a name, so only the reason is tied to a certain
  // record.
  for (const [field, option] of [
    ['Customer', /./],
    ['Reason', 'Night fitting'],
    ['Vehicle', /./],
  ] as const) {
    await press(page, new RegExp(`^${field}: `));
    await choose(page, option);
  }
  await type(page, 'Action', 'Two trackers at the depot');
  await type(page, 'Report', 'Fitted at 23:00.');
  await press(page, 'Create activity');
  // One pattern serves both users: first it must match nothing for the colleague, later the same
  // activity must appear.
  const activity = /Night fitting .*Two trackers at the depot/;
  await button(page, activity).waitFor();
  await press(page, 'Back');

  const colleague = await open('/?route=OrganizerActivities');
  await signIn(colleague.page, 'p.njoya');
  // Another activity has to be there first, or the count of 0 below could come from a list that is
  // still loading.
  await button(colleague.page, /Chantal Mbarga/).waitFor();
  assert.equal(await button(colleague.page, activity).count(), 0);
  await press(page, /^Team Roles/);
  await press(page, /^Pierre Njoya/);
  await page.getByRole('checkbox', { name: 'Demo Fleet' }).click();
  await press(page, 'Save role');
  await button(page, /^Pierre Njoya .*2 colleagues/).waitFor();
  await press(page, 'Back');

  // The colleague's list was loaded before the role was saved, so it has to be fetched again.
  await press(colleague.page, 'Refresh');
  await press(colleague.page, activity);
  await shows(colleague.page, 'Initial report');
  await shows(colleague.page, 'Fitted at 23:00.');
  await type(colleague.page, 'Add an observation…', 'Both report since midnight.');
  await press(colleague.page, 'Send');
  await button(colleague.page, 'Actions: Both report since midnight.').waitFor();

  await press(page, /^Activities/);
  await page.getByRole('switch', { name: 'New' }).click();
  await press(page, activity);
  await shows(page, 'Both report since midnight.');
  await press(page, 'Actions: Fitted at 23:00.');
  await answer(page, 'Edit or delete this observation?', 'Edit');
  await type(page, 'Edit observation', 'Fitted at 23:30.');
  await press(page, 'Save');
  await button(page, 'Actions: Fitted at 23:30.').waitFor();
  // Both sessions are joined in one list, so an error on the colleague's side fails the test as
  // well.
  assert.deepEqual([...errors, ...colleague.errors], []);
});

test('a letter is written, found again and corrected', async () => {
  const { page, errors } = await open('/?route=OrganizerCouriers');
  await signIn(page);
  await press(page, 'Add');
  await type(page, 'Title', 'Opening');
  await type(page, 'Recipient', 'Port of Douala');
  await type(page, 'Object', 'Our new depot');
  await type(page, 'Content', 'Dear partner,\n\nIt opens in May.');
  await press(page, 'Create courier');
  // The words stand in the letter's object, not its title, so this shows that the search reads
  // that field too.
  await type(page, 'Search title, recipient, object…', 'new depot');
  await press(page, /^Opening Port of Douala/);
  await type(page, 'Content', 'Dear partner,\n\nIt opens in June.');
  await press(page, 'Save changes');
  // Opened once more so that the text compared below comes from the saved letter, not from the
  // form it was typed in.
  await press(page, /^Opening Port of Douala/);
  const content = page.getByLabel('Content', { exact: true });
  await content.waitFor();
  assert.equal(await content.inputValue(), 'Dear partner,\n\nIt opens in June.');
  assert.deepEqual(errors, []);
});

test('a work task goes from its project to its validation', async () => {
  const { page, errors } = await open('/?route=OrganizerProjects');
  await signIn(page);
  await press(page, 'Add');
  await type(page, 'Name', 'New depot');
  await press(page, 'Save');
  await press(page, /^New depot/);
  await press(page, 'Add');
  await type(page, 'Title', 'Light the yard');
  await press(page, /^Project: /);
  await choose(page, 'New depot');
  await press(page, /^Assignees: /);
  await page.getByRole('checkbox', { name: 'Joël Bilong' }).click();
  await press(page, /^Apply/);
  await press(page, 'Save');
  await press(page, /^Light the yard To do/);

  await press(page, 'Take over');
  // The new status is awaited before going on, as later steps build on it: To do, In progress,
  // Done, then Validated.
  await button(page, 'Status: In progress').waitFor();
  await page.getByRole('tab', { name: 'Checklist' }).click();
  await type(page, 'New checklist item', 'Six lamps');
  await press(page, 'Add');
  await page.getByRole('checkbox', { name: 'Six lamps' }).click();
  await page.getByRole('tab', { name: 'Comments' }).click();
  await type(page, 'Write a comment...', 'They hang at the gate.');
  await press(page, 'Send');
  // The count in the tab's name shows that the comment has arrived, not just that Send was
  // pressed.
  await page.getByRole('tab', { name: 'Comments (1)' }).waitFor();
  await press(page, 'Send email');
  await type(page, 'Recipient', 'port@douala.example');
  await type(page, 'Message', 'There is light.');
  await press(page, 'Send');
  await answer(page, 'Email sent.', 'OK');
  await press(page, 'Mark done');
  await button(page, 'Status: Done').waitFor();
  await press(page, 'Validate');
  await button(page, 'Validated').waitFor();
  await page.getByRole('tab', { name: 'History' }).click();
  await shows(page, 'port@douala.example');
  await press(page, 'Back');
  await button(page, /^Light the yard Done/).waitFor();
  // One item, and that one ticked: 1/1 is the list's summary of the checklist filled in above.
  await page.getByLabel('Checklist 1/1').waitFor();
  assert.deepEqual(errors, []);
});

test('mail becomes tasks, and the reply that was drafted leaves corrected', async () => {
  const { page, errors } = await open('/?route=OrganizerAiReplies');
  await signIn(page);
  await press(page, 'Mailboxes');
  await press(page, 'Add');
  await type(page, 'Name', 'Depot');
  await type(page, 'IMAP host', 'imap.depot.example');
  await type(page, 'Password', 'd3pot');
  await press(page, 'Save');
  await button(page, /^Depot Active/).waitFor();
  await press(page, 'Read mail now');
  // The digit before "tasks" must not be 0, so a reading that finds no mail fails here.
  await answer(page, /[1-9] tasks created/, 'OK');
  await press(page, 'Back');
  await button(page, /^Re: Quotation for four more vans/).waitFor();

  await press(page, /Tracker silent since yesterday evening/);
  await type(page, 'Recipient', 'yard@customer.example');
  await type(page, 'Message', 'We come at noon.');
  await press(page, 'Send');
  await answer(page, 'Send this reply to yard@customer.example ?', 'Send');
  await answer(page, 'Email sent.', 'OK');
  // A reply that has been sent must leave the list of drafts.
  await button(page, /Tracker silent since yesterday evening/).waitFor({ state: 'detached' });
  await visit(page, 'OrganizerTasks');
  await press(page, /^Tracker silent since yesterday evening/);
  await page.getByRole('tab', { name: 'History' }).click();
  // The corrected recipient, not the one drafted, has to stand in the task's history.
  await shows(page, 'yard@customer.example');
  assert.deepEqual(errors, []);
});

/** Keeps the page that has been printed: its frame says so to this window, and is gone a moment later. */
const KEEP_PRINTED = `addEventListener('message', ({ data, source }) => {
  const frame = [...document.querySelectorAll('iframe')].find(({ contentWindow }) => contentWindow === source);
  if (data === 'printed') window.printed = frame.srcdoc;
})`;

test('a Sunday’s work is clocked, paid and printed on the payslip', async () => {
  const { page, errors } = await open('/?route=PayrollMenu');
  // An accountant is at home on Sundays, and the last one does not lie ahead of the server.
  const sunday = new Date();
  // getDay gives 0 on a Sunday, which becomes 7: on a Wednesday (3) this goes back three days, on
  // a Sunday a whole week.
  sunday.setDate(sunday.getDate() - (sunday.getDay() || 7));
  // setHours changes the date in place and returns it in milliseconds, so the browser's clock
  // starts at 09:00 and sunday can be moved on later.
  await page.clock.install({ time: sunday.setHours(9, 0, 0, 0) });
  // Loaded again so that the app starts out on that Sunday, not on the day it first read.
  await page.reload();
  await signIn(page);

  const punch = async (way: string) => {
    await press(page, 'Add');
    await choose(page, way);
    await type(page, 'Search worker...', 'abena');
    await page.getByRole('checkbox', { name: /^Estelle Abena/ }).click();
    await press(page, 'Save');
  };
  await press(page, /^Attendance/);
  await punch('IN');
  // The installed clock runs on while the test works, so any minute from 09:00 to 09:09 will do.
  await shows(page, /09:0\d.* · MANUAL/);
  await page.clock.setSystemTime(sunday.setHours(12, 30));
  await punch('OUT');
  await shows(page, /12:3\d.* · MANUAL/);
  await press(page, 'Back');
  await press(page, /^Timesheet/);
  // From 09:00 to 12:30 is 3.5 hours, all of it at the Sunday rate.
  await shows(page, 'OT 150%: 3.5h');
  await press(page, 'Back');

  await press(page, /^Payroll/);
  await press(page, /^Estelle Abena/);
  await type(page, 'Bonus', '50000');
  await type(page, 'Deductions', '5000');
  await press(page, 'Calculate');
  // The net is taken from the dialog rather than fixed here, and the same figure must then turn up
  // in the list, on the payslip and in print.
  const net = /Net salary: ([\d,]+)/.exec(await page.getByRole('alertdialog').innerText())![1]!;
  await answer(page, 'Net salary', 'OK');
  await button(page, new RegExp(`^Estelle Abena .*${net} DRAFT .*\\+50,000 · −5,000`)).waitFor();

  // Whoever named the worker may have written more than a name.
  await page.route(/get_payslip/, async (route) => {
    // The server's own answer is passed on, with nothing but its html changed.
    const { html, ...payslip } = await (await route.fetch()).json();
    // If this script ran, it would empty the payslip, and the amount looked for in the frame would
    // not be found.
    const script = '<script>document.body.textContent = ""</script></body>';
    await route.fulfill({ json: { ...payslip, html: html.replace('</body>', script) } });
  });
  await press(page, 'Payslips');
  await press(page, /^Estelle Abena/);
  // The payslip groups digits with spaces: 123,456 in the dialog is 123 456 FCFA there.
  const toPay = `${net.replaceAll(',', ' ')} FCFA`;
  await page.frameLocator('iframe').getByText(toPay).waitFor();
  // The listener must be in place before Share is pressed, or the frame's message would be missed.
  await page.evaluate(KEEP_PRINTED);
  await press(page, 'Share');
  await page.waitForFunction(`window.printed?.includes('${toPay}')`);

  await visit(page, 'PerformanceBonus');
  await type(page, 'Search employee', 'abena');
  await button(page, /^Estelle Abena .*50,000/).waitFor();
  // The browser reports the script it refused to run as an error. Those reports are expected here;
  // any other still fails the test.
  const faults = errors.filter((error) => !/^(Blocked script|Executing inline script violates)/.test(error));
  assert.deepEqual(faults, []);
});
