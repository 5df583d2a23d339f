/*
 * Posts messages as a faked camera page would and checks the texts, sounds, vibrations and failure
 * callback that follow. The real fatigue service runs beneath and is shared by the tests;
 * unmounting the detector resets it.
 */
import { act, screen } from '@testing-library/react-native';

import { settle, show } from '@/kit/testing';
import { device } from '@/platform/device/index.fake';
import { pages } from '@/platform/embedded_page/index.fake';
import { sounds } from '@/platform/sounds/index.fake';

import { FatigueDetector } from './fatigue_detector';
import { fatigue } from './fatigue_service';

async function post(...messages: unknown[]) {
  // Each message gets its own act so that the component renders in between: `take` reads `status`
  // from a render, and 'ready' must have reached it before an error is judged.
  for (const message of messages) act(() => pages.fatigue?.post(message));
  await settle();
}

beforeEach(() => {
  device.reset();
  sounds.played.length = 0;
});

test('closed eyes are told by tone, vibration and on the picture; what was seen is forgotten when it ends', async () => {
  await show(<FatigueDetector active showPreview />);
  screen.getByText('Init...');
  // One closed sample alone makes PERCLOS 100%, which is level 2; level 3 needs eyes closed for 3
  // seconds.
  await post({ type: 'ready' }, 'no JSON', { type: 'sample', ear: 0.1, hasFace: true, fps: 9 });
  expect([sounds.played, device.vibrations]).toEqual([['danger'], [[0, 300, 100, 300]]]);
  screen.getByText('Advanced fatigue');
  screen.getByText('PERCLOS 100% · EAR 0.10 · 9 fps');
  screen.unmount();
  expect(fatigue.getResult().perclos).toBe(0);
});

test('a camera that can not be had is told, and frames that all fail; a single one is not', async () => {
  const onFailed = jest.fn();
  await show(<FatigueDetector active onFailed={onFailed} />);
  await post({ type: 'ready' }, { type: 'error', msg: 'frame: lost' });
  expect(onFailed).not.toHaveBeenCalled();
  const lost = Array.from({ length: 29 }, () => ({ type: 'error', msg: 'frame: out of memory' }));
  // The sample sets the count of lost frames back to 0, so 29 errors stay below the limit of 30.
  // The first of the next 29 reaches it and reports; the rest go past it without a second call.
  await post({ type: 'sample', ear: 0.3, hasFace: true }, ...lost);
  expect(onFailed).not.toHaveBeenCalled();
  await post(...lost);
  expect(onFailed.mock.calls).toEqual([['frame: out of memory']]);
  screen.unmount();
  await show(<FatigueDetector active onFailed={onFailed} />);
  await post({ type: 'error', msg: 'Permission denied' });
  expect(onFailed).toHaveBeenCalledWith('Permission denied');
});
