/*
 * Opens the picker on a demo server with a fake navigation and follows a search along its two
 * ways. A short list is searched on the device and causes no further request; a list cut off at
 * the limit sends the text to the server. Fake timers let the tests step over the delay of the
 * search field.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { button, fakeNavigation, press, show, type, wait } from '@/kit/testing';

import { DiagnosticPickerScreen } from './diagnostic_picker_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open() {
  const { navigation, Provider } = fakeNavigation();
  const navigate = jest.fn();
  const props = { navigation: { ...navigation, navigate } } as unknown as ScreenProps<'DiagnosticPicker'>;
  await show(
    <Provider>
      <DiagnosticPickerScreen {...props} />
    </Provider>,
  );
  return navigate;
}

/**
 * The picker asks the same plug-in for its customers, so the task has to match too; otherwise the
 * vehicles would also answer that request and the count of requests would be off.
 */
const isList = ({ params }: { params: Record<string, string> }) => params.plug === 'Vehicles' && params.task === 'list';

test('a tracker is found among those at hand, and tested with what is known of it', async () => {
  // Only the text "true" counts as connected here, not the text "1", hence "Online (1)". The
  // serial 8640 belongs to the other tracker, so searching for it under "Online" finds nothing.
  const device = { id: 7, tag: 'LT 7', gprsid: '', dev_model: null, linked: 'true' };
  server.reply(isList, { rows: [device, { ...device, id: 8, tag: 'LT 8', gprsid: '8640', linked: '1' }] });
  const navigate = await open();
  fireEvent.press(screen.getByRole('radio', { name: 'Online (1)' }));
  type('Plate, serial or model...', '8640');
  await wait(500);
  expect(screen.getByText('No vehicle matches these filters.')).toBeTruthy();
  type('Plate, serial or model...', ' lt ');
  await press(/^LT 7/);
  expect(navigate).toHaveBeenCalledWith('DeviceDiagnostic', {
    vindex: 7,
    tag: 'LT 7',
    serial: undefined,
    model: undefined,
    linked: true,
  });
  // Two rows are far below the limit, so neither search may have reached the server.
  expect(server.asked(isList)).toHaveLength(1);
});

test('where there are more trackers than are read at once, the server searches', async () => {
  await server.signIn('large');
  await open();
  expect(screen.getByText('All (300+)')).toBeTruthy();
  type('Plate, serial or model...', 'LT 98');
  await wait(500);
  expect(button(/^LT 98/)).toBeTruthy();
  expect(server.asked(isList).at(-1)?.params.query).toBe('LT 98');
});
