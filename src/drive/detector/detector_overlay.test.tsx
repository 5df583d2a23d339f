/*
 * Checks DetectorOverlay from the outside: messages are posted as the detector page would send
 * them, and the tests look at the badges on screen and at the callbacks. The overlay is mounted
 * afresh before each test, while the callbacks are shared mocks whose calls are cleared first. How
 * long a sign or a light stays is tested by moving a fake clock.
 */
import { act, render, screen } from '@testing-library/react-native';

import { I18nProvider } from '@/core/i18n';
import { ThemeProvider } from '@/core/theme/theme';
import { pages } from '@/platform/embedded_page/index.fake';

import { DetectorOverlay } from './detector_overlay';
import { shouldAlert } from './drive_classes';

const wait = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
const post = (message: object | string) => act(async () => pages.detector?.post(message));
const found = { onFailed: jest.fn(), onDetections: jest.fn(), onSpeedSign: jest.fn(), onTrafficLight: jest.fn() };
const one = (name: string, score: number) => ({ class: name, score, bbox: [0, 0, 10, 10] });

beforeEach(async () => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  render(
    <I18nProvider>
      <ThemeProvider>
        <DetectorOverlay active {...found} />
      </ThemeProvider>
    </I18nProvider>,
  );
  await wait(10);
});
afterEach(() => jest.useRealTimers());

test('what matters on the road is shown, the surest of each kind', async () => {
  expect(screen.getByText('AI: init')).toBeTruthy();
  await post({ error: 'no camera' });
  expect(found.onFailed).toHaveBeenCalledWith('no camera');
  await post({ detections: [], fps: 2 });
  expect(screen.getByText('AI 2fps')).toBeTruthy();
  await post({ detections: [one('person', 0.59), one('car', 0.6), one('dog', 0.9)], fps: 2 });
  expect(found.onDetections).toHaveBeenLastCalledWith([one('car', 0.6)]);
  await post({ detections: [one('car', 0.7), one('person', 0.65), one('car', 0.8)], fps: 2 });
  for (const text of ['Voiture', '80%', 'Piéton', '65%', 'objets · 2fps']) expect(screen.getByText(text)).toBeTruthy();
});

// Broken JSON, a list, and detections that are not an array.
test('what is no result changes nothing', async () => {
  for (const message of ['{', [], { detections: 'many' }]) await post(message);
  expect(found.onDetections).not.toHaveBeenCalled();
  expect(screen.getByText('AI: init')).toBeTruthy();
});

// Seeing the same light again neither tells it nor prolongs it. Green is told at 3 s and cleared 5
// s later, although it was seen in between, so the next green counts as new.
test('a traffic light is told when it changes, and again once it was gone', async () => {
  const see = (trafficLight: string) => post({ detections: [], fps: 1, trafficLight });
  await see('red');
  await wait(3000);
  await see('red');
  await see('green');
  await wait(4000);
  await see('green');
  await wait(1000);
  await see('green');
  expect(found.onTrafficLight.mock.calls.flat()).toEqual(['red', 'green', 'green']);
});

// Each sighting restarts the ten seconds: 70 comes at 8 s, is still shown at 16 s and goes at 18
// s. A 0 means no sign and is not told.
test('a limit stays for ten seconds after it was last seen', async () => {
  const see = (speedSign: number) => post({ detections: [], fps: 1, speedSign });
  await see(0);
  await see(50);
  await wait(8000);
  await see(70);
  await wait(8000);
  expect(screen.getByText('AI')).toBeTruthy();
  await wait(2000);
  expect(screen.queryByText('AI')).toBeNull();
  expect(found.onSpeedSign.mock.calls.flat()).toEqual([50, 70]);
});

// For a person 15 km/h itself already counts; a stop sign warns even at a standstill, a dog at no
// speed tried here.
test.each([
  ['person', 15, true],
  ['person', 14.9, false],
  ['stop sign', 0, true],
  ['dog', 90, false],
])('a %s at %s km/h is worth a warning: %s', (name, speed, isWorth) => {
  expect(shouldAlert(name, speed)).toBe(isWorth);
});
