/*
 * Drives the install screen against a demo server the way a user would: sign in, pick the vehicle
 * LT 101, press a model, create. The tests steer replies by task name. They check that a failed
 * load shows its reason instead of an empty list, that a new accessory can be opened by its key,
 * and that a create without an answer is not sent twice.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { show, wait } from '@/kit/testing';

import { IotAccessoryInstallScreen } from './accessory_install_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const navigate = jest.fn();
/**
 * Makes a matcher that picks out the requests whose `task` parameter has this name.
 */
const task = (name: string) => (request: { params: Record<string, string> }) => request.params.task === name;

/**
 * Takes the last match when several share a name. The `!` holds because `getAllByRole` throws when
 * there is none.
 */
async function press(name: string | RegExp, role: 'button' | 'radio' = 'button') {
  fireEvent.press(screen.getAllByRole(role, { name }).at(-1)!);
  await wait(500);
}

/**
 * Ends with a vehicle chosen and no form open. Of the navigation only `navigate` is provided.
 */
async function open() {
  await server.signIn();
  const props = { navigation: { navigate } } as unknown as ScreenProps<'IotAccessoryInstall'>;
  await show(<IotAccessoryInstallScreen {...props} />);
  await wait(500);
  await press(/^Vehicle/);
  await press(/^LT 101/, 'radio');
}

test.each([
  ['a refusal', { success: false, msg: 'No right' }, 'No right'],
  ['a text', 'There is no such package', 'There is no such package'],
])('%s does not say that the tracker can carry nothing', async (_, reply, reason) => {
  server.reply(task('compatible'), reply);
  await open();
  expect(screen.getByText('Loading failed')).toBeTruthy();
  expect(screen.getByText(reason)).toBeTruthy();
  expect(screen.queryByText('No compatible accessory')).toBeNull();
});

test('a simulated accessory can be opened as soon as it is made', async () => {
  await open();
  await press(/SL-200/);
  fireEvent.changeText(screen.getByLabelText('Label'), ' Spare ');
  await press('Create');
  expect(server.asked(task('sim_create'))).toMatchObject([
    { params: { vindex: '101', model: 'SL-200', deviceid: '', label: 'Spare' } },
  ]);
  await press('Open it');
  const made = { key: '101.sim-1', model: 'SL-200', vindex: 101, tag: expect.stringMatching(/^LT 101/) };
  expect(navigate).toHaveBeenCalledWith('IotObject', made);
});

test('one that got no answer is not said to have failed, and is made once however often that is tried', async () => {
  await open();
  await press(/SL-200/);
  server.hold(task('sim_create'));
  // The list of instances is held back only once the create has gone out. The reading before it
  // must get through, as the second try compares against it.
  const isAfter = () => server.asked(task('sim_create')).length > 0;
  const release = server.hold((request) => task('instances')(request) && isAfter());
  await press('Create');
  await wait(45_000);
  expect(screen.getByText(/it may have been saved/)).toBeTruthy();
  release();
  await press('OK');
  await press('Create');
  expect(screen.getByText('Simulated accessory created.')).toBeTruthy();
  expect(server.asked(task('sim_create'))).toHaveLength(1);
});
