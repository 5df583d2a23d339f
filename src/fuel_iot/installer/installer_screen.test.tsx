import { fireEvent, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { show, wait } from '@/kit/testing';

import { getIotScope } from '../api/scope';
import { IotInstallerScreen } from './installer_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const navigate = jest.fn();
const vehicle = { vindex: 7, tag: 'AB 7', configured: 1 };
const task = (name: string) => (request: { params: Record<string, string> }) => request.params.task === name;

async function press(name: string | RegExp, role: 'button' | 'radio' = 'button') {
  fireEvent.press(screen.getAllByRole(role, { name }).at(-1)!);
  await wait(500);
}

async function open(user = 'partner') {
  await server.signIn(user);
  await show(<IotInstallerScreen {...({ navigation: { navigate } } as unknown as ScreenProps<'IotInstaller'>)} />);
  await wait(500);
}

test('an installation is recorded for the client whose vehicle it is, once it has a reference', async () => {
  server.reply(task('clients'), {
    rows: [
      { userid: 1001, client: 'Levant' },
      { userid: 1002, client: 'Pharma' },
    ],
  });
  server.reply(task('vehicles'), { rows: [{ ...vehicle, install_notes: 'Left tank' }] });
  await open();
  await press(/^Client/);
  await press(/^Pharma/, 'radio');
  await press('Record');
  const reference = screen.getByLabelText('Installation reference');
  fireEvent.changeText(reference, '  ');
  await press('Record');
  expect(screen.getByText('An installation reference is required.')).toBeTruthy();
  await press('OK');

  server.reply(task('install'), { success: false, msg: 'This vehicle has no fuel configuration yet.' });
  fireEvent.changeText(reference, ' WO-1 ');
  await press('Record');
  expect(screen.getByText('This vehicle has no fuel configuration yet.')).toBeTruthy();
  await press('OK');
  expect(reference).toHaveDisplayValue(' WO-1 ');

  // A colleague has changed the notes.
  server.reply(task('vehicles'), { rows: [{ ...vehicle, install_notes: 'Right tank' }] });
  server.reply(task('install'), { success: true });
  await press('Record');
  expect(screen.queryByLabelText('Installation reference')).toBeNull();
  expect(server.asked(task('install')).map(({ params }) => params)).toMatchObject(
    ['Left tank', 'Right tank'].map((install_notes) => ({
      vindex: '7',
      install_ref: 'WO-1',
      client_userid: '1002',
      install_notes,
    })),
  );
});

test('a vehicle is configured under the name of its client', async () => {
  server.reply(task('clients'), { rows: [{ userid: 1002, client: 'Pharma' }] });
  server.reply(task('vehicles'), { rows: [vehicle] });
  await open();
  await press('Configure: AB 7');
  expect(getIotScope()).toMatchObject({ id: 1002, name: 'Pharma' });
  expect(navigate).toHaveBeenCalledWith('IotVehicleConfig', { vindex: 7, tag: 'AB 7' });
});

test('who installs for nobody is told that the console is reserved', async () => {
  await open('demo');
  expect(screen.getByText('Reserved access')).toBeTruthy();
  expect(screen.getByText(/^Your account is not registered as an installer\./)).toBeTruthy();
});
