import { act, fireEvent, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { button, press, show, wait } from '@/kit/testing';
import { device } from '@/platform/device/index.fake';

import { set, useGuard } from '../engine/state';
import { SosButton } from './sos_button';

const raised = jest.fn();

/** As the home page, drawn again at every change of the store. */
function Page() {
  const { lastSyncAt } = useGuard();
  return (
    <>
      <Text>{lastSyncAt}</Text>
      <SosButton onTrigger={() => raised()} onTouch={() => {}} />
    </>
  );
}

const SOS = 'SOS — hold for 2 seconds';
const HINT = 'Hold the button for 2 seconds to send an SOS';
const touch = (what: 'pressIn' | 'pressOut') =>
  fireEvent(button(SOS), what, { nativeEvent: { pageX: 180, pageY: 300 } });

beforeEach(async () => {
  jest.useFakeTimers();
  raised.mockClear();
  device.reset();
  await show(<Page />);
});
afterEach(async () => {
  await wait(5000);
  jest.useRealTimers();
});

test('two seconds raise one SOS, however often the page is drawn meanwhile', async () => {
  touch('pressIn');
  for (let tick = 0; tick < 7; tick++) {
    await wait(250);
    act(() => void set({ lastSyncAt: tick }, false));
  }
  expect(raised).not.toHaveBeenCalled();
  await wait(250);
  expect(raised).toHaveBeenCalledTimes(1);
  expect(device.vibrations).toEqual([40, [0, 400, 150, 400]]);
  await wait(5000);
  touch('pressOut');
  fireEvent.press(button(SOS));
  expect(raised).toHaveBeenCalledTimes(1);
  expect(screen.queryByText(HINT)).toBeNull();
  expect(screen.queryByText('Send an SOS?')).toBeNull();
});

test('who lets go too early is told how it works', async () => {
  touch('pressIn');
  await wait(1500);
  touch('pressOut');
  fireEvent.press(button(SOS));
  expect(screen.getByText(HINT)).toBeTruthy();
  await wait(4000);
  expect(screen.queryByText(HINT)).toBeNull();
  expect(raised).not.toHaveBeenCalled();
});

test('a screen reader, which presses without a touch, is asked instead', async () => {
  await press(SOS, 'Send');
  expect(raised).toHaveBeenCalledTimes(1);
});
