/*
 * Tests renaming and archiving on the projects screen against the demo server. Each test renders
 * through open and then judges both what the user sees and what was sent.
 */
import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { OrganizerProjectsScreen } from './organizer_projects_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Parameters of the latest save, or undefined if none was asked for, which is how a blank name is
 * shown to stay unsent.
 */
const saved = () => server.asked('WorkTasks/project_save').at(-1)?.params;

async function open() {
  await server.signIn();
  await show(asRoute(OrganizerProjectsScreen));
  await wait(500);
}

// #123456 is none of the editor's choices, so no radio is checked, yet it is sent back unchanged.
// The name " " trims to nothing and is refused, while " Port 2 " goes out as "Port 2".
test('a project keeps a colour that is not offered; one without a name is not sent', async () => {
  server.reply('WorkTasks/projects_list', { rows: [{ id: '5', name: 'Port', color: '#123456', total: '3' }] });
  await open();
  await press('Actions: Port', 'Edit: Port');
  expect(screen.queryByRole('radio', { checked: true })).toBeNull();
  type('Name', ' ');
  await press('Save');
  expect(screen.getByText('Name is required.')).toBeTruthy();
  await press('OK');
  expect(saved()).toBeUndefined();
  type('Name', ' Port 2 ');
  await press('Save');
  expect(saved()).toMatchObject({ id: '5', name: 'Port 2', color: '#123456' });
});

test('a project that the server does not archive stays', async () => {
  await open();
  server.reply('WorkTasks/project_del', '_NO_RIGHT_');
  await press('Actions: Atelier', 'Archive: Atelier', 'Archive');
  expect(screen.getByText('Permission denied')).toBeTruthy();
  await press('OK');
  expect(screen.getByText('Atelier')).toBeTruthy();
});
