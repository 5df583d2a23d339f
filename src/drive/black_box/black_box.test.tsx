import { act, render, screen } from '@testing-library/react-native';

import { I18nProvider } from '@/core/i18n';
import { ThemeProvider } from '@/core/theme/theme';
import { pages } from '@/platform/embedded_page/index.fake';
import { gallery } from '@/platform/gallery';
import { storage } from '@/platform/storage';

import { fatigue } from '../fatigue/fatigue_service';
import { driveScoring } from '../score/driving_score';
import { Blackbox } from './black_box';
import { blackbox } from './black_box_service';

const CLIP = 'data:video/webm;base64,GkXfow==';
const wait = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
const onFailed = jest.fn();
const drawn = (active: boolean) => (
  <I18nProvider>
    <ThemeProvider>
      <Blackbox active={active} showPreview onFailed={onFailed} />
    </ThemeProvider>
  </I18nProvider>
);
const post = async (message: object) => {
  await act(async () => pages.black_box?.post(message));
  await wait(10);
};
const show = async () => {
  const view = render(drawn(true));
  // The language is read first.
  await wait(10);
  return view;
};
/** The clips that the page was told to cut. */
const asked = () => pages.black_box?.scripts.map((script) => /bb_\d+_\w+/.exec(script)?.[0]) ?? [];

let now = Date.now();

beforeEach(async () => {
  // A later test begins after every pause of the one before.
  jest.useFakeTimers({ now: (now += 3_600_000) });
  onFailed.mockClear();
  await blackbox.clearAll();
});
afterEach(() => jest.useRealTimers());

test('each incident gives a clip of its own, and one reason at most one in 15 s', async () => {
  await show();
  act(() => driveScoring.addEvent('HARSH_CORNERING'));
  expect(asked()).toEqual([]);
  await post({ type: 'ready' });
  expect(screen.getByText('BLACKBOX ● · 0 clips')).toBeTruthy();

  act(() => driveScoring.addEvent('HARSH_BRAKING'));
  act(() => driveScoring.addEvent('IMPACT'));
  act(() => driveScoring.addEvent('SPEEDING'));
  await wait(10_000);
  act(() => driveScoring.addEvent('HARSH_BRAKING'));
  expect(asked()).toHaveLength(2);
  await wait(5000);
  act(() => driveScoring.addEvent('HARSH_BRAKING'));
  expect(asked()).toHaveLength(3);

  const [first, second] = asked();
  await post({ type: 'clip', id: second, size: 4, data: CLIP });
  jest.spyOn(gallery, 'add').mockRejectedValueOnce(new Error('The phone is full'));
  await post({ type: 'clip', id: first, size: 5, data: CLIP });
  await post({ type: 'clip', id: first, size: 5, data: CLIP });
  await post({ type: 'clip', id: 'bb_unknown', size: 5, data: CLIP });
  expect(screen.getByText('BLACKBOX ● · 2 clips')).toBeTruthy();
  const clips = await blackbox.listClips();
  expect(clips).toMatchObject([
    { id: first, reason: 'HARSH_BRAKING', notes: 'Freinage brutal', sizeBytes: 5, preSec: 10, postSec: 10 },
    { id: second, reason: 'IMPACT', notes: 'Impact (penalty 25)', sizeBytes: 4 },
  ]);
  expect(clips[0]?.filename).toMatch(/^torvane_bb_HARSH_BRAKING_\d+\.webm$/);
  expect(JSON.parse((await storage.get('blackbox_clips')) ?? '')).toHaveLength(2);
});

test('eyes closed for three seconds are an incident', async () => {
  await show();
  await post({ type: 'ready' });
  act(() => void fatigue.pushSample(0.1, true));
  await wait(3000);
  act(() => void fatigue.pushSample(0.1, true));
  expect(asked()).toHaveLength(1);
});

test('a camera that can not be had is told; a clip that fails later is not', async () => {
  const view = await show();
  await post({ type: 'error', msg: 'Permission denied' });
  expect(onFailed.mock.calls).toEqual([['Permission denied']]);
  view.rerender(drawn(false));
  expect(pages.black_box).toBeUndefined();
  view.rerender(drawn(true));
  await post({ type: 'ready' });
  await post({ type: 'error', msg: 'finalize:x' });
  expect(onFailed).toHaveBeenCalledTimes(1);
});

test('the hundred newest clips are listed', async () => {
  const clip = { reason: 'IMPACT', ts: 1, filename: 'a', sizeBytes: 1, preSec: 10, postSec: 10 };
  for (let id = 0; id <= 100; id += 1) void blackbox.saveClipMeta({ ...clip, id: `${id}` });
  await blackbox.removeClip('99');
  expect((await blackbox.listClips()).map(({ id }) => id).slice(0, 2)).toEqual(['100', '98']);
  expect((await blackbox.listClips()).at(-1)?.id).toBe('1');
});
