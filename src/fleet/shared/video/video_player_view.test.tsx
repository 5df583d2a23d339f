/*
 * Renders the player view with a stubbed WebRTC module and a fake web view, and checks which of
 * the two is at work and what the caller hears. Tests play the WebRTC side by calling the
 * callbacks recorded in `mockStarts`, and the page's side by firing web view events. `play`
 * renders and returns `change`, which waits for pending work to finish before the next check.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { I18nProvider } from '@/core/i18n';
import type { MediaStream } from '@/platform/web_rtc/types';
import { ranScripts } from '@/platform/web_view/index.fake';

import { VideoPlayerView, type VideoPlayerProps } from './video_player_view';
import type { WhepOptions } from './whep';

const mockStarts: (WhepOptions & { stopped?: boolean })[] = [];
const mockWhep = { supported: true };
// Jest hoists this call above the imports and lets the factory use outer variables only if their
// names begin with "mock".
jest.mock('./whep', () => ({
  whepSupported: () => mockWhep.supported,
  whepStart(options: WhepOptions) {
    // The record that the tests hold is the one `stop` marks, so they can see which starts have
    // ended.
    const start = { ...options, stopped: false };
    mockStarts.push(start);
    return { stop: () => (start.stopped = true) };
  },
}));

let events: string[];
beforeEach(() => {
  // Emptied in place, because the stub and the web view fake keep pushing to these same arrays.
  mockStarts.length = ranScripts.length = 0;
  mockWhep.supported = true;
  events = [];
});

const LIVE = 'https://relay/video/live/1/86.flv';
const CHANNEL = { imei: '86', channel: 1 };
const page = () => screen.queryByLabelText('Vidéo');

async function play(props: Partial<VideoPlayerProps>) {
  // `more` is laid over the first props and not over the previous change, so `change({})` returns
  // to what `play` was given.
  const view = (more: Partial<VideoPlayerProps> = {}) => (
    <VideoPlayerView
      flvUrl={LIVE}
      muted
      onLoad={() => events.push('load')}
      onError={(message) => events.push(message)}
      onStreamLost={() => events.push('lost')}
      {...props}
      {...more}
    />
  );
  const settle = () => act(async () => void (await new Promise(setImmediate)));
  const { rerender, unmount } = render(view(), { wrapper: I18nProvider });
  await settle();
  return {
    unmount,
    async change(more: Partial<VideoPlayerProps>) {
      rerender(view(more));
      await settle();
    },
  };
}

test('a channel that fails over WebRTC goes on in the page, silently, until another channel is chosen', async () => {
  const { change } = await play({ webrtc: CHANNEL });
  expect([mockStarts.length, page()]).toEqual([1, null]);
  await act(async () => mockStarts[0]!.onFail?.('timeout'));
  await change({});
  expect(mockStarts[0]!.stopped).toBe(true);
  expect(page()?.props.html).toContain(LIVE);
  // A new object for the same channel has the same identity, so the failure is remembered and no
  // second start happens. Channel 2 clears it, which is why channel 1 then gets a fresh try.
  await change({ webrtc: { ...CHANNEL } });
  expect([mockStarts.length, events]).toEqual([1, []]);
  await change({ webrtc: { ...CHANNEL, channel: 2 } });
  expect(mockStarts).toHaveLength(2);
  await change({ webrtc: CHANNEL });
  expect(mockStarts.map(({ channel, stopped }) => [channel, stopped])).toEqual([
    [1, true],
    [2, true],
    [1, false],
  ]);
});

test('the veil stays until the player at work has its first picture, and comes back with the next player', async () => {
  const { change } = await play({ veil: <Text>VEIL</Text> });
  const isVeiled = () => screen.queryByText('VEIL') !== null;
  const seen = [isVeiled()];
  fireEvent(page()!, 'message', '{"type":"load"}');
  seen.push(isVeiled());
  await change({ webrtc: CHANNEL });
  seen.push(isVeiled());
  await act(async () => mockStarts[0]!.onReady?.());
  seen.push(isVeiled());
  // Passing through the page ends the first WebRTC player, so the return makes a second start,
  // veiled again although the same channel had shown a picture before.
  await change({});
  await change({ webrtc: CHANNEL });
  seen.push(isVeiled());
  await act(async () => mockStarts[1]!.onReady?.());
  await act(async () => mockStarts[1]!.onFail?.('gone'));
  seen.push(isVeiled());
  expect(seen).toEqual([true, false, true, false, true, true]);
});

test('a stream has the sound that is wanted when it arrives, and ends with the player', async () => {
  const track = { kind: 'audio', enabled: true, stopped: false, stop: () => void (track.stopped = true) };
  const stream: MediaStream = {
    id: 's',
    getTracks: () => [track],
    getAudioTracks: () => [track],
    getVideoTracks: () => [],
  };
  const { change, unmount } = await play({ webrtc: CHANNEL, muted: false });
  // The sound changes before the stream arrives, so the track must follow the present value and
  // not the one at the start.
  await change({ muted: true });
  await act(async () => mockStarts[0]!.onStream?.(stream));
  expect(track.enabled).toBe(false);
  await change({ muted: false });
  expect(track.enabled).toBe(true);
  act(() => mockStarts[0]!.onReady?.());
  mockStarts[0]!.onLost?.();
  unmount();
  expect([track.stopped, mockStarts[0]!.stopped, events]).toEqual([true, true, ['load', 'lost']]);
});

test('the page is told of sound and shape without loading again; only another stream takes a new one', async () => {
  mockWhep.supported = false;
  const { change } = await play({ webrtc: CHANNEL });
  const { html } = page()!.props;
  await change({ muted: false });
  await change({ muted: false, dar: '16:9' });
  // A page that has finished loading is sent both values again, since its HTML still carries the
  // first ones.
  fireEvent(page()!, 'loadEnd');
  expect(ranScripts).toEqual(['setMuted(false);', 'setDar("16:9");', 'setMuted(false);setDar("16:9");']);
  expect(page()!.props.html === html).toBe(true);
  await change({ hasAudio: true });
  expect(page()!.props.html).toContain('hasAudio: true');
  await change({ flvUrl: 'https://relay/clip.mp4' });
  expect(page()!.props.html).toContain('controls');
});

test('reports what the page says, and nothing else', async () => {
  await play({});
  // The retry leaves no event because `play` passes no `onRetry`. An error without a message gets
  // the default text.
  const messages = ['{"type":"load"}', '{"type":"retry","count":1}', 'nonsense', 'null', '{"type":"error"}'];
  messages.push('{"type":"error","message":"EarlyEof"}', '{"type":"streamlost","reason":"frozen"}');
  for (const message of messages) fireEvent(page()!, 'message', message);
  expect(events).toEqual(['load', 'Playback error', 'EarlyEof', 'lost']);
});
