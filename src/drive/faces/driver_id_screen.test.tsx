import { act, screen } from '@testing-library/react-native';

import { isRecord, parseJson } from '@/core/server/read';
import { button, press, settle, show, type, wait } from '@/kit/testing';
import { device } from '@/platform/device/index.fake';
import { pages } from '@/platform/embedded_page/index.fake';

import { DriverIdScreen } from './driver_id_screen';
import { EMBEDDING_SIZE, faceId } from './face_store';

const CLAIRE = Array.from({ length: EMBEDDING_SIZE }, (_, index) => Math.sin(index));
const PAUL = Array.from({ length: EMBEDDING_SIZE }, (_, index) => Math.cos(index));

/** The commands that the page was given, and has not answered. */
function asked() {
  const scripts = pages.face?.scripts.splice(0) ?? [];
  return scripts.map((script) => {
    const command = parseJson(parseJson(/handleCommand\((".*")\)/.exec(script)?.[1]));
    return isRecord(command) ? command.id : undefined;
  });
}

async function post(message: object) {
  act(() => pages.face?.post(message));
  await settle();
}

async function answer(message: object) {
  for (const id of asked()) await post({ ...message, id });
}

beforeEach(async () => {
  jest.useFakeTimers();
  device.reset();
  await faceId.clear();
  await show(<DriverIdScreen />);
});

/** Answers whenever the page is asked. */
async function seeFor(ms: number, message: object) {
  for (let passed = 0; passed < ms; passed += 250) {
    await wait(250);
    await answer(message);
  }
}

test('a driver is enrolled from three pictures, recognised the third time, and deleted', async () => {
  expect(button('Identify now')).toBeDisabled();
  await post({ type: 'ready' });
  await press('Enroll a new driver', 'Capture & save');
  screen.getByText('Enter a positive numeric ID');
  await press('OK');
  type('ID (numeric)', ' 12 bis');
  await press('Capture & save');
  screen.getByText('Name required');
  await press('OK');
  type('Driver name', 'Claire ');
  await press('Capture & save');
  await seeFor(3000, { type: 'embedding', data: CLAIRE });
  screen.getByText('Claire  (ID 12) registered');
  await press('OK');
  screen.getByText('ENROLLED DRIVERS (1)');

  await seeFor(2250, { type: 'embedding', data: CLAIRE });
  screen.getByText('Similarity 100% · pending');
  await seeFor(4500, { type: 'embedding', data: CLAIRE });
  screen.getByText('Similarity 100% · stable');

  await press('Actions: Claire', 'Delete: Claire', 'Yes');
  screen.getByText('ENROLLED DRIVERS (0)');
});

test('under an id that is taken, nobody takes another driver’s place unasked', async () => {
  await faceId.enroll(12, 'Claire', [CLAIRE]);
  await post({ type: 'ready' });
  await press('Enroll a new driver');
  type('ID (numeric)', '12');
  type('Driver name', 'Paul');
  await press('Capture & save');
  screen.getByText('ID 12: Claire → Paul');
  await press('Cancel');
  expect(asked()).toEqual([]);
  await press('Capture & save', 'Confirm');
  await seeFor(3000, { type: 'embedding', data: PAUL });
  expect(await faceId.listEnrolled()).toMatchObject([{ driverId: 12, name: 'Paul' }]);
});

test('an answer that comes too late enrols nobody', async () => {
  await post({ type: 'ready' });
  await press('Enroll a new driver');
  type('ID (numeric)', '5');
  type('Driver name', 'Paul');
  await press('Capture & save');
  const [late] = asked();
  await wait(5500);
  await post({ type: 'embedding', data: CLAIRE, id: late });
  await wait(250);
  screen.getByText('Capture 0%…');
  await seeFor(2000, { type: 'error', msg: 'video_not_ready' });
  screen.getByText('Face not detected or camera unavailable');
  expect(await faceId.listEnrolled()).toEqual([]);
  await press('OK');
  expect(button('Capture & save')).toBeEnabled();
});

test('two people who take turns before the camera are not enrolled as one', async () => {
  await post({ type: 'ready' });
  await press('Enroll a new driver');
  type('ID (numeric)', '5');
  type('Driver name', 'Paul');
  await press('Capture & save');
  await seeFor(750, { type: 'embedding', data: CLAIRE });
  await seeFor(3000, { type: 'embedding', data: PAUL });
  screen.getByText('Face not detected or camera unavailable');
  expect(await faceId.listEnrolled()).toEqual([]);
});

test('a camera that fails can be tried again', async () => {
  await post({ type: 'error', msg: 'No camera' });
  screen.getByText('No camera');
  await press('Retry');
  await post({ type: 'ready' });
  expect(button('Identify now')).toBeEnabled();
});
