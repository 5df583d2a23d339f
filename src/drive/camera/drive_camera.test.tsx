/*
 * Plays the part of the camera's web page for DriveCamera. Tests post the messages such a page
 * sends, press the buttons by their labels, and then compare the commands the page was given, the
 * journal's lines and the failures told. A small host component holds the active and recording
 * states, since DriveCamera only asks for them to change. Time stands on a fake clock, so waits
 * must go through the helpers.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Pressable } from 'react-native';

import { I18nProvider } from '@/core/i18n';
import { ThemeProvider } from '@/core/theme/theme';
import { pages } from '@/platform/embedded_page/index.fake';
import { storage } from '@/platform/storage';

import { Journal } from '../session/journal';
import { clipName } from './clip_name';
import { DriveCamera } from './drive_camera';

const wait = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * The journal divides the size by 1024, so 1,536,000 bytes read as 1500 KB.
 */
const CLIP = { type: 'clip', num: 1, size: 1_536_000, data: 'data:video/webm;base64,GkXfow==' };
let journal: Journal;
let failures: string[];

/**
 * Switches the camera off on a failure, as onFailed asks of its screen. With wasRecording it
 * starts like a screen whose camera is drawn anew in the middle of a recording.
 */
function Screen({ wasRecording = false }) {
  const [active, set] = useState(true);
  const [isRecording, setRecording] = useState(wasRecording);
  return (
    <I18nProvider>
      <ThemeProvider>
        <Pressable accessibilityLabel="Open" onPress={() => set(true)} />
        <DriveCamera
          active={active}
          onClose={() => set(false)}
          onFailed={(reason) => {
            failures.push(reason);
            set(false);
          }}
          isRecording={isRecording}
          onRecording={setRecording}
          journal={journal}
          tag="LT 101"
          speed={42.4}
        />
      </ThemeProvider>
    </I18nProvider>
  );
}
const show = async (wasRecording = false) => {
  render(<Screen wasRecording={wasRecording} />);
  await wait(10);
};
/**
 * Once the page is unloaded there is nothing to post to and the message is dropped; the wait lets
 * the saving of a clip finish.
 */
const post = async (message: object) => {
  await act(async () => pages.drive_camera?.post(message));
  await wait(10);
};
const press = (name: string) => fireEvent.press(screen.getByLabelText(name));
/**
 * Only starts and stops, in the order sent; other commands, such as updateSpeed, match nothing and
 * are filtered out.
 */
const told = () => pages.drive_camera?.scripts.map((script) => /(start|stop)DVR/.exec(script)?.[0]).filter(Boolean);
const lines = () => journal.entries.get().map(({ msg }) => msg);

// The clock is fixed because a clip's name carries the time. It is cut to whole seconds, so the 10
// ms waits don't alter it.
beforeEach(async () => {
  jest.useFakeTimers({ now: Date.UTC(2027, 0, 5, 9, 8, 7) });
  journal = new Journal();
  failures = [];
  await storage.set('torvane_lang', 'en');
});
afterEach(() => jest.useRealTimers());

// The first press does nothing, as the switch is disabled until the page is ready. The journal
// lists the newest line first.
test('the road is recorded from when the camera is ready, and each clip goes to the gallery', async () => {
  await show();
  press('Record');
  expect(told()).toEqual([]);
  await post({ type: 'ready' });
  press('Record');
  await post({ ...CLIP, isLast: false });
  expect(told()).toEqual(['startDVR']);
  expect(lines()).toEqual([
    '✓ drive_LT_101_2027-01-05T09-08-07_1.webm',
    'Clip #1 (1500 KB)',
    'Recording started',
    'Camera ready',
  ]);
});

// Two ways to unload: at once when the clip marked isLast comes, or, in the second round where
// none comes, after the 5000 ms limit.
test('a camera closed while it records stays until its last clip has come', async () => {
  await show();
  await post({ type: 'ready' });
  press('Record');
  press('Close');
  expect(told()).toEqual(['startDVR', 'stopDVR']);
  expect(screen.queryByLabelText('Record')).toBeNull();
  await post({ ...CLIP, isLast: true });
  expect(lines()[0]).toMatch('✓');
  expect(pages.drive_camera).toBeUndefined();

  press('Open');
  await post({ type: 'ready' });
  expect(screen.getByRole('switch', { name: 'Record', checked: false })).toBeTruthy();
  press('Record');
  press('Close');
  await wait(5000);
  expect(pages.drive_camera).toBeUndefined();
});

// An error after ready only ends the recording, so onFailed stays silent. It also means no clip is
// awaited, and closing unloads the page without the wait.
test('a camera that records and is drawn anew goes on; one that can not record still films', async () => {
  await show(true);
  await post({ type: 'ready' });
  expect(told()).toEqual(['startDVR']);
  await post({ type: 'error', msg: 'DVR: no encoder' });
  expect(lines()[0]).toBe('DVR: no encoder');
  expect(failures).toEqual([]);
  press('Close');
  expect(pages.drive_camera).toBeUndefined();
});

test('a phone without a camera switches it off and says why', async () => {
  await show();
  await post({ type: 'error', msg: 'There is no camera.' });
  expect(failures).toEqual(['There is no camera.']);
  expect(pages.drive_camera).toBeUndefined();
});

// Recording is stopped before the screen hears of the failure. The page then stays hidden but
// loaded, because the last clip is still expected.
test('a camera that the phone has taken away goes off, and its last clip is kept', async () => {
  await show();
  await post({ type: 'ready' });
  press('Record');
  await post({ type: 'lost' });
  expect(told()).toEqual(['startDVR', 'stopDVR']);
  expect(lines()[0]).toBe('The phone has taken the camera away. Most phones run only one at a time.');
  expect(failures).toEqual([lines()[0]]);
  expect(screen.queryByRole('switch', { name: 'Record' })).toBeNull();
  await post({ ...CLIP, isLast: true });
  expect(lines()[0]).toMatch('✓');
});

// Slash, backslash, space and é each become an underscore; with the one before the time that makes
// three after AA.
test('a registration names a file, never a folder', () => {
  expect(clipName('LT/101\\AA é', 3, new Date(0))).toBe('drive_LT_101_AA___1970-01-01T00-00-00_3.webm');
});
