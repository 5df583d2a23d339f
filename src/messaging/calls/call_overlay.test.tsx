import { act, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, wait } from '@/kit/testing';
import { KeepAwake } from '@/platform/keep_awake/index.fake';
import { ringing } from '@/platform/ringer/index.fake';
import { fakeWebRtc } from '@/platform/web_rtc/index.fake';

import { useChatNetwork } from '../testing';
import { callManager } from './call_manager';
import { CallOverlay } from './call_overlay';

const network = useChatNetwork(useDemoServer());

beforeEach(() => void jest.useFakeTimers());
afterEach(() => void jest.useRealTimers());

test('a call rings until it is taken, and leaves nothing on when it ends', async () => {
  const enabled = { kind: 'audio', enabled: true, stop: jest.fn() };
  const [getTracks, getVideoTracks] = [() => [enabled], () => []];
  fakeWebRtc.microphone = { id: 'own', getTracks, getAudioTracks: getTracks, getVideoTracks };
  await show(<CallOverlay />);
  await network.join('demo');
  const other = network.visit('dispatcher');

  act(() => other.say('CHAT|CALL_OFFER|100|0|c1|{"sdp":"s"}'));
  await wait(0);
  // What was pressed as the call came was meant for the screen below.
  await press('Accept');
  expect([ringing.size, KeepAwake.awake, fakeWebRtc.peers.length]).toEqual([1, true, 0]);
  await press('Accept');
  expect([ringing.size, fakeWebRtc.peers.length]).toEqual([0, 1]);
  act(() => fakeWebRtc.peers[0]!.events.onConnectionState?.('connected'));
  await wait(61_000);
  screen.getByText('01:02');
  await press('Hang up');
  expect([screen.queryByText('01:02'), KeepAwake.awake, enabled.stop.mock.calls.length]).toEqual([null, false, 1]);
});

test('a call that nobody takes does not go without a word, on either side', async () => {
  await show(<CallOverlay />);
  await network.join('demo');
  const other = network.visit('dispatcher');
  act(() => other.say('CHAT|CALL_OFFER|100|0|c1|{"sdp":"s"}'));
  await wait(60_000);
  act(() => other.say('CHAT|CALL_HANGUP|100|0|c1|timeout'));
  await wait(500);
  screen.getByText('Dispatcher: Missed call');

  await act(() => callManager.startCall(100, 8, 'Chantal'));
  await wait(60_500);
  screen.getByText('Chantal: No answer');
  expect(screen.queryByRole('button', { name: 'Hang up' })).toBeNull();
  await wait(6000);
  expect(screen.queryByText('Chantal: No answer')).toBeNull();
});
