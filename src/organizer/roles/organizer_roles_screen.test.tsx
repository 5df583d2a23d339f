/*
 * Tests how a teammate's role is shown, edited and saved, with attention to the colleagues that
 * the form does not list or that changed while it was open. The colleagues travel as text with
 * commas, so the expectations compare that text, order included.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';

import { listEmployees, updateRole } from '../api/employees';
import { OrganizerRolesScreen } from './organizer_roles_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const sent = () => server.asked('Employees/update').at(-1)?.params;
/**
 * Where several checkboxes share a name the last is pressed. getAllByRole throws if there is none,
 * so the result is not undefined.
 */
const tick = (name: string) => fireEvent.press(screen.getAllByRole('checkbox', { name }).at(-1)!);

async function open() {
  await server.signIn();
  await show(<OrganizerRolesScreen />);
  await wait(500);
}

// Awa's text counts as 3 colleagues, 7, 99 and 3: "x" and -1 are dropped and the second 7 is not
// counted. Ticking adds 5 and 0 at the end and takes 7 out, while 99 and 3, which have no
// checkbox, stay: "99,3,5,0,". Her category 0 is sent as 1.
test('who is ticked is added to whom the server already knew, listed or not', async () => {
  server.reply('Employees/list', {
    rows: [
      { id: 0, fullname: null, category: 0, colleagues: null },
      { id: '3', fullname: 'Awa Fotso', category: '0', colleagues: ',x,7,7,-1,99,3,' },
      { id: 5, fullname: 'Joël Sadi', category: 9, colleagues: '' },
      { id: 7, fullname: 'Inès Lobe', category: 2, colleagues: '' },
      { id: -4, fullname: 'Nobody', category: 2, colleagues: '' },
    ],
  });
  await open();
  expect(screen.getByText('3 colleagues')).toBeTruthy();
  expect(screen.queryByText('Nobody')).toBeNull();
  await press(/^Awa Fotso/);
  expect(screen.queryByRole('checkbox', { name: 'Awa Fotso' })).toBeNull();
  tick('Joël Sadi');
  tick('Main account');
  tick('Inès Lobe');
  await press('Save role');
  expect(sent()).toMatchObject({ id: '3', colleagues: '99,3,5,0,', category: '1' });
});

test('colleagues whom somebody else has added meanwhile are still seen', async () => {
  await open();
  await press(/^Pierre Njoya/);
  const pierre = (await listEmployees({ totals: false })).find(({ fullname }) => fullname === 'Pierre Njoya')!;
  // Stored while the form is already open, as another person would do it; the save must then add
  // the ticked 0 to 7 and 8 instead of overwriting them.
  await updateRole({ ...pierre, colleagues: [7, 8] });
  tick('Demo Fleet');
  await press('Save role');
  expect(sent()).toMatchObject({ colleagues: '7,8,0,' });
});

test('a refused role stays in its form', async () => {
  await open();
  // Set after the list has loaded, so that only the save is refused.
  server.reply('Employees/update', { success: false });
  await press(/^Pierre Njoya/);
  tick('Dispatcher');
  await press('Save role');
  expect(screen.getByText('Could not save')).toBeTruthy();
  await press('OK');
  expect(screen.getByRole('checkbox', { name: 'Dispatcher' })).toBeChecked();
});
