/*
 * Plays patrols through on the run screen, with a demo server and with fakes for the clock, the
 * camera, the NFC reader and the position. Each test starts the engine and a patrol through
 * `open`, then presses buttons and changes the fakes. What is expected is read from the screen and
 * from the guard's state. The fakes and the stores outlive a test, so what a test changes there
 * has to be put back.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { button, press, show, type, wait } from '@/kit/testing';
import { device } from '@/platform/device/index.fake';
import { nfc } from '@/platform/nfc/index.fake';
import { position } from '@/platform/position/index.fake';
import { qrCamera } from '@/platform/qr_camera/index.fake';

import type { Checkpoint, PatrolTemplate } from '../api/records';
import { TEMPLATES } from '../demonstration/data';
import { resetGuard, startGuard } from '../engine/engine';
import { startPatrol } from '../engine/patrol';
import { getGuardState, storedOutbox, storedState } from '../engine/state';
import { GuardPatrolRunScreen } from './guard_patrol_run_screen';

const server = useDemoServer();
const GUARD = '300:0';
const navigation = { goBack: jest.fn() };
/**
 * Kept from before the tests, which overwrite `position.here`.
 */
const here = position.here;

beforeEach(async () => {
  jest.useFakeTimers();
  device.reset();
  await server.signIn('guard');
});
// Pending work gets ten seconds of faked time to end before the stores are emptied. Real timers
// come last, since advancing needs the faked ones.
afterEach(async () => {
  resetGuard();
  await jest.advanceTimersByTimeAsync(10_000);
  await Promise.all([storedState(GUARD).change(() => ({})), storedOutbox(GUARD).change(() => [])]);
  position.here = here;
  jest.useRealTimers();
});

/**
 * The tests lean on the content of these two: the first begins with a checkpoint that asks a
 * question, and the second has two checkpoints.
 */
const [ordered, free] = TEMPLATES as [PatrolTemplate, PatrolTemplate];
/**
 * Reads the state anew at each call, and needs a patrol to be running.
 */
const visits = () => getGuardState().run!.visits;

/**
 * Each step is begun, then time is moved, and only then is it awaited; awaited at once, it could
 * hang on a timer that nobody moves.
 */
async function open(template: PatrolTemplate) {
  const ready = startGuard(GUARD);
  await jest.advanceTimersByTimeAsync(2000);
  await ready;
  const started = startPatrol(template);
  await jest.advanceTimersByTimeAsync(2000);
  await started;
  await show(<GuardPatrolRunScreen navigation={navigation as never} route={{} as never} />);
}

/** The phone stands there, and its position is known at once. */
function goTo({ lat, lng }: Checkpoint) {
  // Needs a checkpoint that has coordinates. The time is that of the faked clock.
  position.here = { latitude: lat!, longitude: lng!, accuracy: 5, timestamp: Date.now() };
}

test('a checkpoint with a question is recorded with its answer, and not at all when the question is left', async () => {
  await open(ordered);
  const [gate] = ordered.checkpoints as [Checkpoint];
  goTo(gate);
  expect(screen.getByText('1. Portail principal')).toBeTruthy();
  // The reading has to be started before the tag is held to the phone.
  const hold = async () => {
    await press('Read NFC');
    await act(async () => nfc.hold('04:a3:7f:5c:01'));
    await wait(0);
  };
  await hold();
  await press('Close');
  expect(visits()).toEqual([]);

  await hold();
  // A touch beside the question, such as to put the keyboard away, loses nothing.
  fireEvent.press(screen.getAllByTestId('backdrop', { includeHiddenElements: true }).at(-1)!);
  type('Comment (optional)', ' chaîne rouillée ');
  await press('No');
  // The choice and the trimmed comment are joined into one answer.
  expect(visits()).toMatchObject([{ checkpoint_id: gate.id, answer: 'No — chaîne rouillée' }]);
  expect(screen.getByText('Checkpoint recorded')).toBeTruthy();
  // One vibration in all, so the question that was left gave none.
  expect(device.vibrations).toEqual([60]);
  expect(screen.getByText('2. Parking arrière')).toBeTruthy();

  // What went wrong is said longer.
  await press('Scan QR');
  await act(async () => qrCamera.shown!.onCode('https://example.com'));
  // After 3 seconds a good result would be gone, as it stands for 2.5; this one stands for 6 and
  // is gone after the 4 seconds that follow.
  await wait(3000);
  expect(screen.getAllByText('Unknown code').length).toBeGreaterThan(0);
  expect(screen.getByText('1 scan(s) not recognised')).toBeTruthy();
  await wait(4000);
  expect(screen.queryAllByText('Unknown code')).toEqual([]);
});

test('while a scan waits for its position it is recorded once, and nothing ends the patrol', async () => {
  // The kind is changed on copies, because the templates are shared with the other tests.
  const checkpoints = free.checkpoints.map((one) => ({ ...one, kind: 'GPS' as const }));
  await open({ ...free, checkpoints });
  position.here = undefined;
  const [confirm] = screen.getAllByRole('button', { name: 'I am here' });
  // The second press comes before any time has passed, and only one visit may result.
  fireEvent.press(confirm!);
  fireEvent.press(confirm!);
  await wait(250);
  for (const name of ['Scan QR', 'Read NFC', 'I am here', 'Finish the patrol', 'Abandon the patrol']) {
    expect(button(name)).toBeDisabled();
  }
  // The position stays unknown, yet after six seconds the visit is recorded all the same.
  await wait(6000);
  expect(visits()).toMatchObject([{ checkpoint_id: checkpoints[0]!.id, method: 'GPS' }]);

  // A second time would stand on the guard's record.
  fireEvent.press(screen.getAllByRole('button', { name: 'I am here' })[0]!);
  await wait(6000);
  // The repeated scan is held back by a question, so there is still one visit, and cancelling
  // leaves it so.
  expect(screen.getByText('Already scanned')).toBeTruthy();
  expect(visits()).toHaveLength(1);
  await press('Cancel');

  await press('Finish the patrol');
  expect(screen.getByText('1 checkpoint(s) not validated.')).toBeTruthy();
  await press('Finish');
  expect(screen.queryByRole('button', { name: 'Scan QR' })).toBeNull();
  await wait(2000);
  // One of the two checkpoints was visited.
  expect(screen.getByText('1/2 · 50 %')).toBeTruthy();
  await press('Close');
  expect(navigation.goBack).toHaveBeenCalled();
  // The finished patrol is no longer the current one and stands in the history instead.
  expect(getGuardState()).toMatchObject({ run: null, history: [{ state: 'COMPLETED' }] });
});

test('a patrol is abandoned for a reason, and failures of the reader are told', async () => {
  nfc.has = { supported: true, enabled: false };
  await open(free);
  await press('Read NFC');
  expect(screen.getByText('Turn on NFC in the phone settings')).toBeTruthy();
  nfc.has = { supported: true, enabled: true };
  await press('Read NFC');
  // No tag is held to the phone, so the reading ends by itself within this time.
  await wait(30_000);
  expect(screen.getByText('No tag detected')).toBeTruthy();

  await press('Abandon the patrol');
  type('Reason (required)', ' ab ');
  // Trimmed, " ab " has two letters and is too short; " mal " has three, is accepted and is stored
  // without its spaces.
  expect(button('Abandon')).toBeDisabled();
  type('Reason (required)', ' mal ');
  await press('Abandon');
  expect(getGuardState().run).toMatchObject({ state: 'ABANDONED', reason: 'mal' });
});
