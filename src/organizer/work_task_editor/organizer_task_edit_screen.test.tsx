import { act, fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';
import { dateTimePicker } from '@/platform/date_time_picker/index.fake';

import { createTask, getTask, updateTask } from '../api/work_tasks';
import { OrganizerTaskEditScreen } from './organizer_task_edit_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const sent = (name: string) => server.asked(`WorkTasks/${name}`).at(-1)?.params;

async function open(params?: { id?: number; projectId?: number }) {
  await server.signIn();
  await show(asRoute(OrganizerTaskEditScreen, params));
  await wait(500);
}

const isOpen = () => screen.queryByText(/^(New|Edit) task$/) !== null;

test('a task that is opened and saved stays as it was, whatever the lists lack', async () => {
  const kept = {
    title: 'Renew the licence',
    description: 'Two lines,\nas typed ',
    priority: '0',
    tags: 'a, b',
    project_id: '77',
    client_id: '8888',
    start_date: '0000-00-00 00:00:00',
    due_date: '2027-01-05',
    sla_hours: '1.5',
    reminder_min: '0',
    recurrence: 'yearly',
  };
  const assignees = [{ id: '99', fullname: 'Somebody who left' }, { id: 7, fullname: null }, { id: 0 }];
  server.reply('WorkTasks/get', { rows: [{ id: 4, ...kept, project_name: 'Archived', assignees }] });
  await open({ id: 4 });
  expect(screen.getByLabelText('Project: Archived')).toBeTruthy();
  expect(screen.getByLabelText('Client: #8888')).toBeTruthy();
  expect(screen.getByLabelText(/^Assignees: Somebody who left, /)).toBeTruthy();
  await press('Save');
  expect(sent('update')).toMatchObject({ id: '4', ...kept, assignees: '99,7,0' });
  expect(isOpen()).toBe(false);
});

test('what a colleague has changed since the task was opened stays', async () => {
  await open({ id: 4 });
  const { id, assignees, ...task } = (await getTask(4))!;
  await updateTask(id, { ...task, assignees: [7], description: 'Theirs', sla_hours: 1.5 });
  type('Title', 'Mine');
  await press('Save');
  expect(sent('update')).toMatchObject({ title: 'Mine', description: 'Theirs', sla_hours: '1.5', assignees: '7' });
});

test('a task that can’t be read can’t be overwritten', async () => {
  server.reply('WorkTasks/get', 'Broken', 500);
  await open({ id: 4 });
  await wait(20_000);
  expect(screen.getByText('Loading failed')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
});

test('a new task goes to those who were chosen, in that order; a refused one stays in its form', async () => {
  await open();
  type('Title', '  ');
  await press('Save');
  expect(screen.getByText('Title is required.')).toBeTruthy();
  await press('OK');
  type('Title', ' Wash the vans ');
  await press(/^Assignees/);
  for (const name of ['Dispatcher', 'Assistant']) fireEvent.press(screen.getByRole('checkbox', { name }));
  await press(/^Apply/);

  // Without an id nothing was created.
  server.reply('WorkTasks/new', { success: true });
  await press('Save');
  expect(screen.getByText('Failed')).toBeTruthy();
  await press('OK');
  expect(isOpen()).toBe(true);
  server.reply('WorkTasks/new', { success: true, id: '31' });
  await press('Save');
  expect(sent('new')).toMatchObject({
    title: 'Wash the vans',
    assignees: '8,7',
    priority: '1',
    parent_id: '0',
    sla_hours: '0',
    due_date: '',
    recurrence: 'none',
  });
  expect(isOpen()).toBe(false);
});

test('a new task belongs to the project it was begun in, and is due by the end of its day', async () => {
  await open({ projectId: 2 });
  expect(screen.getByLabelText('Project: Atelier')).toBeTruthy();
  type('Title', 'Wash the vans');
  await press(/^Due date/);
  await act(async () => dateTimePicker.choose(new Date('2026-03-02T08:15')));
  await press('Save');
  expect(sent('new')).toMatchObject({ project_id: '2', due_date: '2026-03-02 23:59:00' });
});

test('a new task whose answer is lost is found behind hundreds of more urgent ones', async () => {
  await server.signIn();
  const { id: _, assignees: __, ...task } = (await getTask(4))!;
  for (let made = 0; made < 500; made++) await createTask({ ...task, priority: 3, assignees: [] });
  await show(asRoute(OrganizerTaskEditScreen));
  await wait(500);
  type('Title', 'Wash the vans');
  server.demo.faults.calls['WorkTasks/new'] = 'losing';
  await press('Save');
  await wait(5000);
  expect(isOpen()).toBe(false);
});
