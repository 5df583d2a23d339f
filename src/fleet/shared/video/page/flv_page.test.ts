/*
 * Runs the built FLV page in a Node vm context and judges it by the messages it posts, the players
 * it creates and the state of its video element. A Stage holds the fakes: a test changes the frame
 * count, byte count or buffer, advances jest's clock, and the page's own timers read the new
 * values. `open` must be awaited first, since it builds the page, runs its scripts and moves past
 * the start delay. Nothing plays by itself, so a picture arrives only when a test adds frames or
 * bytes.
 */
import { execFileSync } from 'node:child_process';
import { createContext, runInContext } from 'node:vm';

import { playerPage, type PageSettings } from '../player_page';

/** What the page sees of the player library, of its video element and of the application. */
class Stage {
  messages: string[] = [];
  /**
   * Grows by one with each start, so its length counts the restarts as well.
   */
  players: FakePlayer[] = [];
  supported = true;
  /** The name of the error with which a start is refused. */
  refusal = 'NotAllowedError';
  video = {
    muted: false,
    playbackRate: 1,
    currentTime: 0,
    readyState: 4,
    videoWidth: 1280,
    videoHeight: 720,
    style: {} as Record<string, string>,
    webkitVideoDecodedByteCount: undefined as number | undefined,
    bufferedTo: 0,
    frames: 0,
    // While `bufferedTo` is 0 there is no range, and the page's catch-up returns before it reads
    // the frame count. Its speed measurement therefore begins only once a test sets a buffer end.
    get buffered() {
      return { length: this.bufferedTo ? 1 : 0, end: () => this.bufferedTo };
    },
    getVideoPlaybackQuality() {
      return { totalVideoFrames: this.frames };
    },
    addEventListener() {},
    play: async () => undefined,
  };
  window: Record<string, unknown> & { setMuted?: (muted: boolean) => void; setDar?: (dar: string | null) => void } = {
    innerWidth: 360,
    innerHeight: 640,
    addEventListener() {},
    ReactNativeWebView: { postMessage: (text: string) => this.messages.push(describe_(JSON.parse(text))) },
  };

  get player() {
    return this.players[this.players.length - 1]!;
  }
}

class FakePlayer {
  destroyed = false;
  /**
   * Does nothing until the page registers its error listener; after that, calling it plays the
   * part of the library raising an error.
   */
  fail: (type: string, detail?: string) => void = () => {};
  constructor(
    readonly media: object,
    private readonly refusal: string,
  ) {}
  on(_event: string, listener: FakePlayer['fail']) {
    this.fail = listener;
  }
  attachMediaElement() {}
  load() {}
  /**
   * Each start is refused. With NotAllowedError the page mutes the video and calls the element's
   * own `play`, which resolves.
   */
  play() {
    return Promise.reject(Object.assign(new Error(), { name: this.refusal }));
  }
  destroy() {
    this.destroyed = true;
  }
}

/**
 * Drops the keys and joins the values: a retry message with count 10 becomes "retry 10".
 */
const describe_ = ({ type, ...rest }: { type: string }) => [type, ...Object.values(rest)].join(' ');

const LIVE = { url: 'https://relay/live/1/86.flv', muted: true, hasAudio: false, dar: null };

/** Runs the scripts of the very page that the application shows, but for the library. */
async function open(settings: Partial<PageSettings> = {}, change?: (stage: Stage) => void) {
  const stage = new Stage();
  // Runs before the scripts, because support and refusal are read as soon as the page starts.
  change?.(stage);
  const html = await playerPage({ ...LIVE, ...settings });
  // The page holds three scripts in order: the settings, the library and the page's code. The
  // middle one is skipped, as the context supplies a fake `mpegts`.
  const [values = '', , page = ''] = [...html.matchAll(/<script>([^]*?)<\/script>/g)].map(([, script]) => script!);
  // Taken at call time, when jest has already replaced them. A context has a `Date` of its own,
  // which would follow real time and never reach the page's limits.
  const { setTimeout, clearTimeout, setInterval, clearInterval, Date } = globalThis;
  const context = createContext({
    setTimeout,
    clearTimeout,
    setInterval,
    clearInterval,
    Date,
    window: stage.window,
    document: { getElementById: () => stage.video },
    mpegts: {
      isSupported: () => stage.supported,
      createPlayer: (media: object) => (stage.players.push(new FakePlayer(media, stage.refusal)), stage.player),
      Events: { ERROR: 'error' },
      ErrorTypes: { NETWORK_ERROR: 'NetworkError' },
    },
  });
  // The settings go first: the page's code reads them at its top level, and both scripts share the
  // context's global scope.
  runInContext(values, context);
  runInContext(page, context);
  // Exactly the page's start delay, so the first player exists when this returns; the first look
  // for a picture comes 400 ms later.
  jest.advanceTimersByTime(300);
  return stage;
}

/** Time with a camera that delivers: so many pictures a second. */
function play(stage: Stage, seconds: number, rate = 25) {
  for (let second = 0; second < seconds; second++) {
    stage.video.frames += rate;
    jest.advanceTimersByTime(1000);
  }
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// The other tests run the built JSON page, not the sources beside it, so a stale build would test
// old code. `execFileSync` throws when the script exits with a non-zero status, which fails this
// test.
test('the shipped pages are made of today’s sources and library', () => {
  execFileSync('node', ['tools/player_page.mjs', '--check']);
});

test('tells of the first picture, in bytes or in frames, and then only of a loss', async () => {
  const stage = await open();
  jest.advanceTimersByTime(10_000);
  expect(stage.messages).toEqual([]);
  stage.video.webkitVideoDecodedByteCount = 900;
  jest.advanceTimersByTime(400);
  expect(stage.messages).toEqual(['load']);
  stage.player.fail('NetworkError', 'EarlyEof');
  stage.player.fail('NetworkError', 'EarlyEof');
  jest.advanceTimersByTime(60_000);
  expect(stage.messages).toEqual(['load', 'streamlost error']);
  // No timer is left: the loss stopped the watches, and after a first picture an error schedules
  // no restart.
  expect(jest.getTimerCount()).toBe(0);
});

test('gives up without a picture after 25 s', async () => {
  const stage = await open();
  // Looks come every 400 ms, so the last one here is at 24.8 s; the one at 25.2 s is the first
  // past the limit.
  jest.advanceTimersByTime(25_000);
  expect(stage.messages).toEqual([]);
  jest.advanceTimersByTime(60_000);
  expect(stage.messages).toEqual(['streamlost nofirstframe']);
  expect(jest.getTimerCount()).toBe(0);
});

test('a picture that has stood still for 4 s is told of, and that it moves again', async () => {
  const stage = await open();
  play(stage, 9);
  // The last frame, added 8 s in, is noticed at 8.4 s. The look at 11.4 s finds 3 s of stillness
  // and stays quiet; the one at 12.4 s finds 4 s and reports it.
  jest.advanceTimersByTime(3000);
  expect(stage.messages).toEqual(['load']);
  jest.advanceTimersByTime(2000);
  play(stage, 2);
  expect(stage.messages).toEqual(['load', 'still true', 'still false']);
});

test('a picture that stands still for 20 s is a lost stream, a slow camera is none', async () => {
  const stage = await open();
  const messages = () => stage.messages.filter((message) => !message.startsWith('still'));
  play(stage, 3);
  for (let i = 0; i < 5; i++) {
    jest.advanceTimersByTime(18_000);
    stage.video.frames += 1;
  }
  expect(messages()).toEqual(['load']);
  // The freeze watch looks every 4 s and notices the last frame 3.4 s after it was added. Its 20 s
  // are thus up 23.4 s after that frame: beyond this wait, but within the next 8.1 s.
  jest.advanceTimersByTime(19_900);
  expect(messages()).toEqual(['load']);
  jest.advanceTimersByTime(8100);
  expect(messages()).toEqual(['load', 'streamlost frozen']);
  expect(stage.video.playbackRate).toBe(1);
});

test('starts anew ten times after network errors, counting from the last picture', async () => {
  const stage = await open();
  for (let count = 1; count <= 10; count++) {
    // Held before the restart, since `stage.player` then yields the new one, while the old one is
    // checked for having been destroyed.
    const { player } = stage;
    player.fail('NetworkError', 'HttpStatusCodeInvalid');
    jest.advanceTimersByTime(1999);
    expect(stage.players).toHaveLength(count);
    jest.advanceTimersByTime(1);
    expect(stage.players).toHaveLength(count + 1);
    expect(player.destroyed).toBe(true);
  }
  stage.player.fail('NetworkError', 'HttpStatusCodeInvalid');
  jest.advanceTimersByTime(60_000);
  expect(stage.players).toHaveLength(11);
  expect(stage.messages.slice(-2)).toEqual(['retry 10', 'error HttpStatusCodeInvalid']);
});

test.each([
  ['an error that is no network error', (stage: Stage) => stage.player.fail('MediaError'), 'error MediaError'],
  ['a web view without the means', undefined, 'error mpegts not supported'],
])('ends at once after %s', async (_, happen, message) => {
  // The missing action doubles as the switch: a row without one gets an unsupported library, and
  // the page gives up before creating a player.
  const stage = await open({}, (made) => (made.supported = Boolean(happen)));
  happen?.(stage);
  jest.advanceTimersByTime(60_000);
  expect(stage.messages).toEqual([message]);
});

// At 25 pictures a second a frame takes 0.04 s, so the lower bounds apply: speed up beyond 1.5 s,
// aim for 0.5 s. At one picture in 4 s, four frames make 16 s, capped at 12 s, and the aim is two
// frames, 8 s. A lag above 15 s jumps straight to the aim.
test.each([
  { camera: '25 pictures a second', rate: 25, period: 1, lag: 1.4, expected: { rate: 1 } },
  { camera: '25 pictures a second', rate: 25, period: 1, lag: 1.6, expected: { rate: 1.1 } },
  { camera: 'a picture each 4 s', rate: 1, period: 4, lag: 11.9, expected: { rate: 1 } },
  { camera: 'a picture each 4 s', rate: 1, period: 4, lag: 12.1, expected: { rate: 1.1 } },
  { camera: '25 pictures a second', rate: 25, period: 1, lag: 16, expected: { rate: 1, lag: 0.5 } },
  { camera: 'a picture each 4 s', rate: 1, period: 4, lag: 16, expected: { rate: 1, lag: 8 } },
])('with $camera, $lag s behind: $expected', async ({ rate, period, lag, expected }) => {
  const stage = await open();
  const { video } = stage;
  for (let i = 0; i < 4; i++) {
    video.frames += rate;
    jest.advanceTimersByTime(period * 1000);
  }
  video.bufferedTo = 100;
  // The fake position doesn't advance, so the lag stays as set unless the page jumps.
  video.currentTime = 100 - lag;
  video.frames += rate;
  jest.advanceTimersByTime(period * 1000);
  video.frames += rate;
  // The first look has no speed yet, the second measures it.
  jest.advanceTimersByTime(period * 1000);
  expect(video.playbackRate).toBe(expected.rate);
  expect(100 - video.currentTime).toBeCloseTo(expected.lag ?? lag, 1);
});

test('catching up ends near the live edge and not before', async () => {
  const stage = await open();
  const { video } = stage;
  video.bufferedTo = 100;
  video.currentTime = 97;
  play(stage, 4);
  expect(video.playbackRate).toBe(1.1);
  // A lag of 1 s lies between the aim of 0.5 s and the threshold of 1.5 s, where the current rate
  // is kept. At 0.4 s it returns to 1.
  video.currentTime = 99;
  play(stage, 1);
  expect(video.playbackRate).toBe(1.1);
  video.currentTime = 99.6;
  play(stage, 1);
  expect(video.playbackRate).toBe(1);
});

// The window is 360 by 640. For 9/21 the full width would need a height of 840, so the height
// limits the box: 640 × 9/21 = 274.29. A ratio of 0.1 is out of range and gives way to the table's
// 16:9, while 1.2222 is within 1% of 704/576 and changes nothing.
test.each([
  ['1280x720', null, '100% 100% contain'],
  ['704x576', null, '360px 202.5px fill'],
  ['704x576', '4 : 3', '360px 270px fill'],
  ['704x576', '0.1', '360px 202.5px fill'],
  ['704x576', '1.2222', '100% 100% contain'],
  ['1280x720', '9/21', '274.29px 640px fill'],
  ['1280x720', '16/0', '100% 100% contain'],
])('shows a frame of %s with the ratio %s as %s', async (size, dar, expected) => {
  const [width = 0, height = 0] = size.split('x').map(Number);
  const stage = await open({}, ({ video }) => Object.assign(video, { videoWidth: width, videoHeight: height }));
  stage.window.setDar?.(dar);
  const { style } = stage.video;
  const rounded = [style.width, style.height].map((side) => side?.replace(/\d+\.\d+/, (n) => String(+(+n).toFixed(2))));
  expect([...rounded, style.objectFit].join(' ')).toBe(expected);
});

test.each([
  ['NotAllowedError', true],
  ['AbortError', false],
])('a start that is refused with %s leaves the sound off: %s', async (refusal, muted) => {
  const { video } = await open({ muted: false }, (stage) => (stage.refusal = refusal));
  // Lets the rejected `play` promise reach the page's handler before the sound is checked.
  await jest.advanceTimersByTimeAsync(0);
  expect(video.muted).toBe(muted);
});

test('an address is only ever a text of the page’s script', async () => {
  // Holds what could upset the filling in: a replacement pattern, a marker, a quote, a closing
  // script tag and a line separator. The player must still receive it character for character.
  const url = "https://relay/$&__MUTED__'</script><script>alert(1)</script>\u2028.flv";
  const stage = await open({ url, hasAudio: true, dar: '</script>' });
  expect(stage.player.media).toMatchObject({ url, hasAudio: true, isLive: true });
  stage.window.setMuted?.(false);
  expect(stage.video.muted).toBe(false);
});
