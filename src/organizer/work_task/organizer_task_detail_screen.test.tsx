/*
 * Drives the task page against a demo server while direct API calls play a colleague who changes
 * the same task. Replies are replaced, held back or lost to see what the page then shows and what
 * the server has stored. Most of the tests are about one rule: a step must not overwrite what
 * somebody else did after the page was read. Time is faked, so waits of minutes pass at once.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { useDemoServer } from '@/core/testing';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import {
  addCheckItem,
  doneTask,
  getTask,
  moveTask,
  setTaskProgress,
  toggleCheckItem,
  validateTask,
} from '../api/work_tasks';
import { OrganizerTaskDetailScreen } from './organizer_task_detail_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Task 4 has an overdue date, one assignee and one comment; 15 has subtasks; 19 is done and validated. */
async function open(id: number) {
  await server.signIn('demo');
  await show(asRoute(OrganizerTaskDetailScreen, { id }));
  await wait(500);
}

/**
 * The disabled state is looked up under two props, and may be missing from both; hence toBeFalsy,
 * not toBe(false), for buttons that can be pressed.
 */
const isOff = (name: string) => button(name).props.accessibilityState?.disabled ?? button(name).props['aria-disabled'];

test('a task is taken over, done and reopened; what is closed offers no further steps', async () => {
  await open(4);
  expect(screen.getByText(/^Overdue 2 h$/)).toBeTruthy();
  await press('Take over');
  expect(isOff('Taken over')).toBe(true);
  await press('Mark done');
  expect(isOff('Done')).toBe(true);
  expect(isOff('Validate')).toBeFalsy();
  expect(screen.queryByText(/^Overdue/)).toBeNull();
  // The quarters of the progress go away once a task is closed.
  expect(screen.queryByRole('radio', { name: '25%' })).toBeNull();

  await press('Status: Done');
  fireEvent.press(screen.getByRole('radio', { name: 'Blocked' }));
  await wait(500);
  expect(button('Status: Blocked')).toBeTruthy();
  expect(isOff('Mark done')).toBeFalsy();
});

const OVERTAKEN = 'This has been changed meanwhile';

test('a task that a colleague has finished and had approved is not reopened unawares', async () => {
  await open(4);
  // The sheet is opened on the task as it stands now; the choice in it comes only after the
  // colleague's two steps.
  await press('Status: To do');
  await doneTask(4);
  await validateTask(4);
  // One second more than the page's polling interval, so the page has read the finished task
  // beneath the open sheet.
  await wait(5 * 60_000 + 1000);
  fireEvent.press(screen.getByRole('radio', { name: 'Blocked' }));
  await wait(500);
  expect(screen.getByText(OVERTAKEN)).toBeTruthy();
  // Status 3 and a filled validated_at show that the choice of “Blocked” was not carried out.
  expect(await getTask(4)).toMatchObject({ status: 3, validated_at: expect.stringMatching(/./) });
  await press('OK');
  expect(button('Status: Done')).toBeTruthy();
});

test('what a colleague has finished shows to who stays, and types meanwhile', async () => {
  await open(4);
  fireEvent.press(screen.getByRole('tab', { name: 'Comments (1)' }));
  type('Write a comment...', 'The pads');
  await doneTask(4);
  // The poll brings in the colleague's step, and must leave the half-typed comment alone.
  await wait(5 * 60_000 + 1000);
  expect(isOff('Done')).toBe(true);
  expect(screen.getByDisplayValue('The pads')).toBeTruthy();
});

test('nor is one approved that a colleague has reopened; one that the user has just finished is', async () => {
  await server.signIn('demo');
  await doneTask(4);
  await open(4);
  // Reopened behind the page's back: it still shows the task as done when “Validate” is pressed.
  await moveTask(4, 1);
  await press('Validate');
  expect(screen.getByText(OVERTAKEN)).toBeTruthy();
  expect((await getTask(4))!.validated_at).toBe('');
  await press('OK');
  // There is no wait between the two presses, so the approval is asked for before the page has
  // read the task as done.
  for (const name of ['Mark done', 'Validate']) fireEvent.press(button(name));
  await wait(1000);
  expect([isOff('Done'), isOff('Validated')]).toEqual([true, true]);
});

test('what was chosen shows while the server is still asked for it, and goes when it refuses', async () => {
  await open(4);
  server.reply('WorkTasks/setprogress', { success: false, msg: 'Not yours' });
  const chosen = () => screen.getByRole('radio', { checked: true });
  // Keeps the answer back until release is called, which gives time to look at the page in
  // between.
  const release = server.hold('WorkTasks/setprogress');
  fireEvent.press(screen.getByRole('radio', { name: '50%' }));
  await wait(100);
  expect(chosen()).toHaveTextContent('50%');
  // The title keeps to the stored progress while the segments already show the choice.
  expect(screen.getByText('Progress — 0%')).toBeTruthy();
  release();
  await wait(500);
  expect(screen.getByText('Not yours')).toBeTruthy();
  await press('OK');
  expect(chosen()).toHaveTextContent('0%');
});

test('a step whose answer hangs does not take back what a colleague has done since', async () => {
  await open(4);
  // Each matcher catches one request only: the move to status 3 and the progress of 50. The
  // colleague's move to 2 and progress of 75 go through the same calls and must not be held.
  const [toDone, toHalf] = ['move', 'setprogress'].map(
    (task) => (request: DemoRequest) =>
      request.params.task === task && ['3', '50'].includes(request.params.status ?? request.params.progress ?? ''),
  );
  server.hold(toHalf!);
  server.hold(toDone!);
  fireEvent.press(screen.getByRole('radio', { name: '50%' }));
  await press('Status: To do');
  fireEvent.press(screen.getByRole('radio', { name: 'Done' }));
  await wait(1000);
  // The server has carried out the move although its answer hangs.
  expect(await getTask(4)).toMatchObject({ status: 3 });
  await moveTask(4, 2);
  await setTaskProgress(4, 75);
  // After this the user is told that the step may have been done, and the colleague's status 2 and
  // 75% still stand.
  await wait(70_000);
  expect(await getTask(4)).toMatchObject({ status: 2, progress: 75 });
  expect(screen.getByText(MAY_BE_DONE)).toBeTruthy();
});

test('no step is offered again before its outcome was read, whatever else ends meanwhile', async () => {
  await open(4);
  // Only reading is held back; the writes themselves can end.
  const release = server.hold('WorkTasks/get');
  await press('Take over', 'Validate');
  // The old labels show that the task has not been read again, so both buttons must stay off until
  // it is.
  expect([isOff('Take over'), isOff('Validate')]).toEqual([true, true]);
  release();
  await wait(500);
  expect([isOff('Taken over'), isOff('Validated')]).toEqual([true, true]);
});

test('a line of the checklist that a colleague has ticked stays ticked', async () => {
  await server.signIn('demo');
  await addCheckItem(4, 'Signature');
  await open(4);
  fireEvent.press(screen.getByRole('tab', { name: /^Checklist/ }));
  const line = () => screen.getByRole('checkbox', { name: 'Signature' });
  const { checklist } = (await getTask(4))!;
  // Ticked on the server while the page still shows the line without its tick.
  await toggleCheckItem(checklist.at(-1)!.id);
  // The user means to tick the line. A plain toggle would now remove the colleague's tick.
  fireEvent.press(line());
  await wait(500);
  expect(line()).toBeChecked();
  // Nor does a lost answer turn it back.
  server.demo.faults.mode = 'losing';
  fireEvent.press(line());
  await wait(500);
  expect(line()).not.toBeChecked();
  // One call is the colleague's and one belongs to the second press. The first press sent none,
  // since the line was ticked already, and the lost one was not repeated.
  expect(server.asked('WorkTasks/check_toggle')).toHaveLength(2);
});

test('a comment that arrived leaves its field; one that the server refuses stays in it', async () => {
  await open(4);
  fireEvent.press(screen.getByRole('tab', { name: 'Comments (1)' }));
  type('Write a comment...', ' The pads are here. ');
  await press('Send');
  expect(screen.getByRole('tab', { name: 'Comments (2)' })).toBeTruthy();
  expect(screen.getByText('The pads are here.')).toBeTruthy();
  expect(screen.queryByDisplayValue(/pads/)).toBeNull();

  server.reply('WorkTasks/comment_add', { success: false, msg: 'Too long' });
  type('Write a comment...', 'A second one');
  await press('Send');
  expect(screen.getByText('Too long')).toBeTruthy();
  // What was refused can be corrected and sent again without typing it anew.
  expect(screen.getByDisplayValue('A second one')).toBeTruthy();
});

test('a mail that got no answer may have left: it is not to be sent again unawares', async () => {
  await open(4);
  await press('Send email');
  type('Recipient', 'garage@fleet.example');
  type('Message', 'The pads are here.');
  // An error of status 500 leaves open whether the mail went out, unlike a refusal with success:
  // false.
  server.reply('WorkMail/send', 'Broken', 500);
  await press('Send');
  expect(screen.getByText('The server did not answer, and the email may have been sent.')).toBeTruthy();
  await press('OK');
  expect(server.asked('WorkMail/send')).toHaveLength(1);
  expect(screen.getByDisplayValue('The pads are here.')).toBeTruthy();
});

test('a refused deletion stays on the task, one that is done leaves it', async () => {
  await open(4);
  server.reply('WorkTasks/delete', { success: false, msg: 'In use' });
  // The first press opens the question, the second accepts it.
  await press('Delete', 'Delete');
  expect(screen.getByText('In use')).toBeTruthy();
  await press('OK');
  server.reply('WorkTasks/delete', { success: true });
  await press('Delete', 'Delete');
  expect(screen.queryByText('Brake pads for three taxis')).toBeNull();
});

test('a deletion that takes subtasks along names them, those of a colleague too that came later', async () => {
  await open(15);
  const { subtasks } = (await getTask(15))!;
  const late = { ...subtasks[0]!, id: 1, title: 'Late' };
  // From here on the server knows a subtask that the opened page has not read.
  server.reply('WorkTasks/get', { rows: [{ id: 15, subtasks: [...subtasks, late] }] });
  await press('Delete');
  const names = [...subtasks, late].map(({ title }) => title).join(', ');
  // The 4 is made up of the three subtasks on the page and the late one.
  expect(screen.getByText(new RegExp(`Its subtasks are deleted too \\(4\\): ${names}`))).toBeTruthy();
  await press('Cancel');
  expect(server.asked('WorkTasks/delete')).toEqual([]);
  await press('Delete', 'Delete');
  expect(server.asked('WorkTasks/delete')).toHaveLength(1);
});

// An answer without rows means that the task is gone; a failed request says nothing about the
// task.
test.each([
  // What is gone must not be confused with what can't be read.
  ['Task not found', { rows: [] }, 200],
  ['Loading failed', 'Broken', 500],
])('“%s”', async (says, reply, status) => {
  server.reply('WorkTasks/get', reply, status);
  await open(4);
  await wait(3000);
  expect(screen.getByText(says)).toBeTruthy();
});
