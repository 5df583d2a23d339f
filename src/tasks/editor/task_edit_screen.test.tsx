import { act, fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { VehicleProvider } from '@/fleet/shared/vehicle_provider';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';
import { dateTimePicker } from '@/platform/date_time_picker/index.fake';

import { closeTask, listTasks, type MaintenanceTask } from '../api/tasks';
import { TaskWizardScreen } from '../wizard/task_wizard_screen';
import { TaskEditScreen } from './task_edit_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function edit(like?: Partial<MaintenanceTask>) {
  await server.signIn();
  const [first] = await listTasks();
  const task = { ...first!, ...like };
  if (like) server.reply('TasksEdit/list', { rows: [task] });
  await show(<VehicleProvider>{asRoute(TaskEditScreen, { task })}</VehicleProvider>);
  await wait(500);
  return task;
}

const sent = (task: string) => server.asked(`TasksEdit/${task}`);

describe('the editor', () => {
  test('saves what was changed, and all else as it was', async () => {
    const odd = {
      vehlist: '*103|LT 103, rouge|12.5|North|1*,*9999|Sold|0|South|0*',
      dest_type: 0,
      odometer_issue: 15000.5,
      maillist: 'Ana@x.example',
      sms1: '+237670001010,690 12 34 56',
      sms2: '677 45 12 90,699 00 11 22',
      list_id: 1,
    };
    await edit(odd);
    type('Task name', 'Oil');
    await press('Save');
    const strings = Object.fromEntries(Object.entries(odd).map(([name, value]) => [name, String(value)]));
    expect(sent('update')[0]?.params).toMatchObject({ ...strings, schedule_name: 'Oil' });
    expect(sent('update')[0]?.params).not.toHaveProperty('close');
    expect(screen.queryByText('Edit task')).toBeNull();
  });

  test('leaves what a colleague has changed meanwhile as he left it', async () => {
    const task = await edit({ sms1: '690 00 00 01', maillist: 'ana@x.example' });
    type('Other email addresses', 'ana@x.example; garage@x.example');
    const theirs = {
      dest_type: 0,
      date_issue: '',
      odometer_issue: 50000,
      abs_mode: 1,
      sms1: '690 00 00 02',
      vehlist: task.vehlist.replace('|0*', '|1*'),
      maillist: 'ana@x.example;boss@x.example',
    };
    server.reply('TasksEdit/list', { rows: [{ ...task, ...theirs }] });
    await press('Save');
    expect(sent('update')[0]?.params).toMatchObject({
      ...theirs,
      dest_type: '0',
      odometer_issue: '50000',
      abs_mode: '1',
      maillist: 'ana@x.example;boss@x.example;garage@x.example',
    });
  });

  test('gives a task without a date none when only its name is changed', async () => {
    const date_issue = '0000-00-00 00:00:00';
    await edit({ date_issue });
    expect(screen.getByRole('button', { name: 'Due date: —' })).toBeTruthy();
    type('Task name', 'Another name');
    await press('Save');
    expect(sent('update')[0]?.params).toMatchObject({ schedule_name: 'Another name', date_issue });
  });

  test.each([
    [0, /^En retard \d+ km$/],
    [1, /^10 km$/],
  ])(
    'a service at 10 km whose vehicle has driven on is late only while it is open (close: %i)',
    async (close, says) => {
      await edit({ close, dest_type: 0, abs_mode: 1, odometer_issue: 10, vehlist: '*103|Bus|0||0*' });
      expect(screen.getByText(says)).toBeTruthy();
    },
  );

  test.each([
    ['Save', 0],
    ['Reopen task', 1],
  ])('a completed task that is put off asks whether it is to wait again: %s', async (answer, reopened) => {
    await edit({ close: 1, dest_type: 0, odometer_issue: 10_000, vehlist: '*103|Bus|0||1*' });
    type('Odometer threshold (km)', '20000');
    await press('Save');
    expect(sent('update')).toHaveLength(0);
    fireEvent.press(screen.getAllByRole('button', { name: answer }).at(-1)!);
    await wait(1000);
    expect([sent('update').length, sent('reopen').length]).toEqual([1, reopened]);
    expect(screen.queryByText('Edit task')).toBeNull();
  });

  test('a completed task whose day is put right asks nothing', async () => {
    await edit({ close: 1, dest_type: 1, date_issue: '2026-01-10', vehlist: '' });
    await press(/^Due date: /);
    await act(async () => dateTimePicker.choose(new Date(2026, 0, 8)));
    await press('Save');
    expect(sent('update')[0]?.params).toMatchObject({ date_issue: '2026-01-08' });
  });

  test.each([
    ['names those that wait while others are done', '1', /Pending: Van, Sold$/],
    ['says nothing where none is done yet', '0', /^What was done\? \(optional\)$/],
  ])('completing a task of several vehicles %s', async (_, done, says) => {
    await edit({ vehlist: `*103|Bus|0||${done}*,*104|Van|0||0*,*9999|Sold|0||0*` });
    await press('Mark as completed');
    expect(screen.getByText(says)).toBeTruthy();
  });

  test('shows the report of a colleague who has completed the task, and replaces it by none', async () => {
    const { id } = await edit();
    await closeTask(id, 'Done at 84 200 km');
    await press('Mark as completed', 'Confirm completion');
    expect(screen.getByText(/already\. Done at 84 200 km$/)).toBeTruthy();
    expect(sent('close')).toHaveLength(1);
    await press('OK', 'Cancel');
    expect(screen.getByText('Done at 84 200 km')).toBeTruthy();
    expect(button('Reopen task')).toBeTruthy();
  });

  test('one’s own completion that got no answer is no colleague’s', async () => {
    await edit();
    let isLost = true;
    server.reply((request) => isLost && request.params.task === 'list' && sent('close').length > 0, 'Busy', 503);
    server.demo.faults.calls['TasksEdit/close'] = 'losing';
    await press('Mark as completed');
    type('Completion report', 'Oil changed');
    await press('Confirm completion');
    await wait(5000);
    isLost = false;
    server.demo.faults.calls = {};
    await press('OK', 'Confirm completion');
    expect(screen.queryByText('Edit task')).toBeNull();
    expect(sent('close')).toHaveLength(1);
  });

  test('closes after a lost answer if the server has done it', async () => {
    await edit();
    server.demo.faults.mode = 'losing';
    await press('Delete', 'Delete');
    await wait(3000);
    expect(screen.queryByText('Edit task')).toBeNull();
  });

  test('keeps what is typed before the sub-users are there', async () => {
    const release = server.hold('SubUsers');
    await edit({ maillist: '', sms1: '', sms2: '' });
    type('Other email addresses', 'ana@x.example; ');
    release();
    await wait(500);
    expect(screen.getByLabelText('Other email addresses')).toHaveDisplayValue('ana@x.example; ');
    await press('Save');
    expect(sent('update')[0]?.params.maillist).toBe('ana@x.example');
  });

  test('completing asks first what becomes of other changes, and a refusal leaves all as it was', async () => {
    await edit();
    type('Task name', 'Another name');
    await press('Mark as completed');
    type('Completion report', ' Done at 84 200 km ');
    await press('Confirm completion');
    expect(screen.getByText('Leave without saving?')).toBeTruthy();
    server.reply('TasksEdit/close', { success: false });
    await press('Leave');
    expect(sent('close')[0]?.params.report).toBe('Done at 84 200 km');
    expect(screen.getByText('Could not update task.')).toBeTruthy();
    await press('OK');
    expect(screen.getByLabelText('Task name')).toHaveDisplayValue('Another name');
  });

  test('nothing leads away from a save that is under way: the calendar would show the task as it was', async () => {
    await edit();
    type('Task name', 'Another name');
    const release = server.hold('TasksEdit/update');
    await press('Save', 'Back');
    expect(screen.queryByText('Leave without saving?')).toBeNull();
    expect(screen.getByLabelText('Task name')).toHaveDisplayValue('Another name');
    release();
    await wait(500);
    expect(screen.queryByLabelText('Task name')).toBeNull();
  });

  test('a new category is chosen', async () => {
    await edit();
    await press('＋ New');
    type('Category name', 'Grues');
    fireEvent.press(button('Add'));
    await wait(500);
    expect(screen.getByRole('radio', { name: 'Grues' })).toBeChecked();
  });
});

describe('the wizard', () => {
  test('makes a task at a distance, which needs a vehicle', async () => {
    await server.signIn();
    await show(<VehicleProvider>{asRoute(TaskWizardScreen, { date: '2027-02-03' })}</VehicleProvider>);
    fireEvent.press(screen.getByRole('radio', { name: 'Odometer' }));
    await press('Next', 'Next');
    expect(screen.getByText('Task name is required')).toBeTruthy();
    await press('OK');
    type('Task name', ' Oil ');
    type('Odometer threshold (km)', '50,000');
    await press('Next', 'Next');
    expect(screen.getAllByText('Select at least one vehicle to track its counter')).toHaveLength(2);
    await press('OK', /^Vehicles/);
    fireEvent.press(screen.getAllByRole('checkbox')[0]!);
    await press('Confirm', 'Next');
    fireEvent.press(screen.getByRole('switch'));
    type('SMS 1', '690 12 34 56');
    await press('Back', 'Next');
    expect(screen.getByLabelText('SMS 1')).toHaveDisplayValue('690 12 34 56');
    fireEvent.press(button('Next'));
    fireEvent.press(button('Create task'));
    await wait(500);
    expect(sent('new')).toHaveLength(0);
    await press('Create task');
    expect(sent('new')[0]?.params).toMatchObject({
      schedule_name: 'Oil',
      dest_type: '0',
      date_issue: '',
      odometer_issue: '50000',
      abs_mode: '0',
      sms1: '690 12 34 56',
      vehlist: expect.stringMatching(/^\*\d+\|\D/),
    });
    expect(screen.queryByText('New task')).toBeNull();
  });
});
