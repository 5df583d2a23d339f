/*
 * Takes a voice bubble through play, pause, end and unmounting with a fake player. `playing` holds
 * the running players by their url, and the test calls their callbacks itself.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { button, show } from '@/kit/testing';
import { playing } from '@/platform/audio_player/index.fake';

import { VoiceBubble } from './voice_bubble';

useDemoServer();

test('a voice note plays from its beginning, tells its place, and ends with its bubble', async () => {
  await show(<VoiceBubble url="a.m4a" mine />);
  expect(screen.getByText('0:00')).toBeVisible();
  fireEvent.press(button('Play'));
  const player = playing.get('a.m4a')!;
  act(() => player.onDuration(75.4));
  expect(screen.getByText('1:15')).toBeVisible();
  // Parts of a second are dropped, not rounded: 9.7 shows as 0:09, as 75.4 showed as 1:15.
  act(() => player.onPosition(9.7));
  expect(screen.getByText('0:09')).toBeVisible();

  fireEvent.press(button('Pause'));
  expect(playing.size).toBe(0);
  fireEvent.press(button('Play'));
  act(() => playing.get('a.m4a')!.onEnd());
  // At the end the place goes back to 0, so the whole length is shown again.
  expect(screen.getByText('1:15')).toBeVisible();
  expect(playing.size).toBe(0);

  fireEvent.press(button('Play'));
  screen.unmount();
  expect(playing.size).toBe(0);
});
