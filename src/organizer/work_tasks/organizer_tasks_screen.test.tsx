/*
 * Runs the task list screen against the demo server and checks both what is on the screen and what
 * the server was last asked. A reply has to be set before the step that sends the request, so the
 * tests change replies between opening, pressing and typing. Timers are fake, which is why time
 * passes only where a test waits for it.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';

import { OrganizerTasksScreen } from './organizer_tasks_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The parameters of the latest request for the list, undefined before the first. They are compared
 * as text, so project 2 is expected as '2'.
 */
const lastAsked = () => server.asked('WorkTasks/list').at(-1)?.params;

async function open(params?: object) {
  await server.signIn('demo');
  await show(asRoute(OrganizerTasksScreen, params));
  await wait(500);
}

test('opened for a project it shows that one’s tasks, until the filters are cleared', async () => {
  await open({ projectId: 2 });
  expect(screen.getByText('1 active filter')).toBeTruthy();
  expect(button('Atelier')).toBeTruthy();
  // The filters that were not chosen are sent too, as '-1', and the limit is the screen's page
  // size.
  expect(lastAsked()).toMatchObject({ project_id: '2', status: '-1', client_id: '-1', limit: '300' });
  await press('All statuses');
  fireEvent.press(screen.getByRole('radio', { name: 'Done' }));
  await wait(500);
  expect(screen.getByText('2 active filters')).toBeTruthy();
  expect(screen.getByText('Inventaire du magasin')).toBeTruthy();
  await press('Clear');
  // Clearing also drops the project that the screen was opened with; it does not go back to
  // project 2.
  expect(lastAsked()).toMatchObject({ project_id: '-1', status: '-1' });
  expect(button('All projects')).toBeTruthy();
});

test('a filter whose choices could not be read asks for them again when it is opened', async () => {
  const answered = { rows: [{ id: 3, name: 'Rainy season', total: 2 }] };
  server.reply('WorkTasks/projects_list', { success: false });
  await open();
  // The good reply is set after the failed one was read, so the choice can appear only if opening
  // the filter asks again.
  server.reply('WorkTasks/projects_list', answered);
  await press('All projects');
  expect(screen.getByRole('radio', { name: 'Rainy season (2)' })).toBeTruthy();
});

test('a card says what presses: late, due or closed; a row may lack nearly everything', async () => {
  // Numbers come as text in some rows and as numbers in others. The third row is as late as the
  // first, but its status is a closed one.
  const rows = [
    { id: '1', title: 'Late', due_in_min: '-90', status: '0' },
    { id: 2, title: 'Now', due_in_min: 0, project_name: null, client_name: null, assignees: null },
    { id: 3, title: 'Over', due_in_min: -90, status: 4 },
    { id: 4, title: 'Many', assignees: [...'ABCDEF'].map((name, id) => ({ id, fullname: `${name} von Berg` })) },
  ];
  server.reply('WorkTasks/list', { rows });
  server.reply('WorkTasks/stats', 'Broken', 500);
  await open();
  await wait(3000);
  // 90 minutes are told in whole hours, so they read as 1 h.
  expect(screen.getByText('Overdue 1 h')).toBeTruthy();
  expect(screen.getByText('Due in 0 min')).toBeTruthy();
  // Two of four rows: the closed one and the one without a due time say nothing about it.
  expect(screen.getAllByText(/^(Overdue|Due in) /)).toHaveLength(2);
  // Six assignees less the four faces that are drawn.
  expect(screen.getByText('+2')).toBeTruthy();
  expect(screen.getByText('AV', { includeHiddenElements: true })).toBeTruthy();
  // A server that doesn't say how many there are has sent them all.
  expect(screen.getByLabelText('Tasks: 4')).toBeTruthy();
  // The server's figures are missing: what shows is counted.
  expect(screen.getByLabelText('Overdue: 1')).toBeTruthy();
});

test('under a filter the figures count its tasks, not the whole office’s', async () => {
  // The date and the minutes must agree on one server time: 11:00 at -60 and 23:59 at 719 both put
  // it at 12:00. The minutes also serve as the id, so no two rows may share them.
  const at = (due_date: string, due_in_min: number, status = 0) => ({ id: due_in_min, due_date, due_in_min, status });
  // It is noon where the server stands, whatever the phone's clock says.
  const rows = [
    at('2026-03-02 11:00:00', -60),
    at('2026-03-02 23:59:00', 719),
    at('2026-03-02 23:58:00', 718, 3),
    at('2026-03-03 00:00:00', 720),
    at('2026-03-01 12:00:00', -1440),
  ];
  server.reply('WorkTasks/list', { rows, total: 5 });
  server.reply('WorkTasks/stats', { success: true, overdue: 40, dueToday: 30 });
  await open();
  // Without a filter the server's figures win, although the five rows would give much smaller
  // ones.
  for (const figure of ['Due today: 30', 'Overdue: 40']) expect(screen.getByLabelText(figure)).toBeTruthy();
  await press('Everyone');
  fireEvent.press(screen.getByRole('radio', { name: 'Dispatcher' }));
  await wait(500);
  // The late ones are the rows at -60 and -1440 minutes.
  for (const figure of ['Due today: 2', 'Overdue: 2']) expect(screen.getByLabelText(figure)).toBeTruthy();
});

test('what can’t be read is not said to be nothing; a search that finds nothing does not ask for a first task', async () => {
  server.reply('WorkTasks/list', 'Broken', 500);
  await open();
  await wait(3000);
  // After a failure the list is unknown, not empty, so the text for an empty one must stay away.
  expect(screen.queryByText('No task')).toBeNull();
  server.reply('WorkTasks/list', { rows: [], total: 0 });
  await press('Retry');
  expect(screen.getByText('Create a first task to get started.')).toBeTruthy();
  type('Search a task, a tag...', 'tyres');
  await wait(1000);
  expect(lastAsked()).toMatchObject({ query: 'tyres' });
  expect(screen.getByText('No task matches these filters.')).toBeTruthy();
});
