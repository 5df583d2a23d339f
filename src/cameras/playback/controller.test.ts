/*
 * Drives the playback controller with fake timers, a demo server in place of the relay and the
 * unit, and a stubbed socket whose notices the tests send themselves. A test opens a controller,
 * gives it a unit and recordings, plays an index and moves the clock, then checks the state that
 * shows and the order of the stop and play commands. An entry with a time window is looked for in
 * the relay's registry; one with a plain name is asked for again at intervals. A notice that
 * brings the stream ends either search early.
 */
import { config } from '@/config';
import { wsManager } from '@/core/socket/socket';
import type { StreamReadyEvent } from '@/core/socket/socket_events';
import { useDemoServer } from '@/core/testing';
import { appState } from '@/platform/app_state/index.fake';

import type { DemoRequest } from '../../../demo_server/types';
import { invalidateRegistry } from '../api/relay';
import { PlaybackController } from './controller';
import type { Recordings } from './recordings';

const server = useDemoServer();
const IMEI = '8640';
const NO_STREAM = 'Stream not available. Camera may be offline or busy.';
/**
 * Ten recordings a minute apart, 08:00:00 to 08:09:00, so an index is also the minute.
 */
const files = Array.from({ length: 10 }, (_, minute) => `08:0${minute}:00`);
const NAMES: Recordings = {
  channel: 1,
  day: '2024-05-01',
  fileType: 'mp4',
  files,
  entries: files.map((t) => ({ t, f: t })),
};
/**
 * An f with commas stands for a time window, which sends the controller to the registry instead of
 * repeating the request.
 */
const WINDOWS: Recordings = { ...NAMES, entries: files.map((t) => ({ t, f: `${t},end,1` })) };

const isPlay = ({ params }: DemoRequest) => params.task === 'play_history';
const isRegistry = ({ path }: DemoRequest) => path.endsWith('/api/streams');
const commands = () => server.asked('Camera').map(({ params }) => params.task?.replace('_history', ''));
/**
 * The async form lets promises settle between timers; with 0 ms it still carries a reply through
 * to the controller.
 */
const wait = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
const list = (stream?: object) => server.reply(isRegistry, stream ? [{ deviceId: IMEI, channel: 1, ...stream }] : []);
const relay = (path: string) => `${config.mainServer}/video${path}/live/1/${IMEI}.flv`;

let listeners: ((notice: StreamReadyEvent) => void)[];
let closers: (() => void)[];

/**
 * By default the notice fits the unit and has no URL, so the address has to be built from the
 * server and the IMEI.
 */
function announce(notice: Partial<StreamReadyEvent> = {}) {
  const whole = { imei: IMEI, channel: 1, server: '', flvUrl: '', hlsUrl: '', mode: 'PLAYBACK', ...notice };
  listeners.forEach((listener) => listener(whole));
}

function open(recordings: Recordings, imei = IMEI) {
  const controller = new PlaybackController(101);
  const close = controller.open();
  // Noted for afterEach, which closes the controller even when a test fails halfway.
  closers.push(close);
  controller.setUnit({ imei, channelCount: 4 });
  controller.setRecordings(recordings);
  const play = (index: number) => {
    controller.playFromTime(files[index]!, index);
    return wait();
  };
  return { controller, close, play, now: controller.playback.get };
}

/**
 * Goes through the notice and the loaded picture, from which point the playing time runs on with
 * the clock.
 */
async function playing(index: number, recordings = NAMES) {
  const opened = open(recordings);
  await opened.play(index);
  announce();
  opened.controller.playerLoaded();
  return opened;
}

beforeEach(() => {
  jest.useFakeTimers();
  [listeners, closers] = [[], []];
  jest.spyOn(wsManager, 'onStreamReady').mockImplementation((listener) => {
    listeners.push(listener);
    return () => void listeners.splice(listeners.indexOf(listener), 1);
  });
  appState.reset();
  invalidateRegistry();
  // The part after the bar names the server, which turns up in the address as relay('/r2').
  server.reply('Camera', { success: true, message: 'ONLINE|r2' });
  list();
});
afterEach(() => {
  closers.forEach((close) => close());
  jest.useRealTimers();
  jest.restoreAllMocks();
});

describe('a time window', () => {
  test('plays once the relay lists it, with its sound, though the IMEI came only after the request', async () => {
    const { controller, play, now } = open(WINDOWS, '');
    await play(2);
    expect(commands()).toEqual(['stop', 'play']);
    expect(server.asked(isPlay)[0]?.params).toMatchObject({ id: '101', filelist: '08:02:00,end,1', channels: '4' });
    list({ audioCodec: 'aac' });
    // The stream is listed by now, but without an IMEI no entry can be matched, so the search goes
    // on.
    await wait(4000);
    expect(now().state).toBe('starting');
    controller.setUnit({ imei: IMEI, channelCount: 4 });
    await wait(2000);
    expect(now()).toMatchObject({ state: 'loading', address: relay(''), hasAudio: true });
    expect(jest.getTimerCount()).toBe(0);

    controller.surPerteRelecture();
    expect(now()).toMatchObject({ state: 'error', error: NO_STREAM, address: undefined });
  });

  test('is given up at the first look after 15 s, and the unit is stopped', async () => {
    const { play, now } = open(WINDOWS);
    await play(0);
    // 15.999 s is just before the look at 16 s, the first beyond the limit of 15 s; this fits
    // looks 2 s apart.
    await wait(15_999);
    expect(now().state).toBe('starting');
    await wait(1);
    expect(now()).toMatchObject({ state: 'error', error: NO_STREAM });
    expect(commands()).toEqual(['stop', 'play', 'stop']);
  });

  test('keeps the announced address against a look at the registry that was under way', async () => {
    const { play, now } = open(WINDOWS);
    // This host would give another address, so a late answer that won would show in the last
    // check.
    list({ host: 'other' });
    const release = server.hold(isRegistry);
    await play(0);
    await wait(2000);
    announce({ flvUrl: '/video/x.flv' });
    release();
    await wait(5000);
    expect(now().address).toBe(`${config.mainServer}/video/x.flv`);
  });
});

describe('files by name', () => {
  test('are tried after 2 s, asked for 15 times more, and given up', async () => {
    const { controller, play, now } = open(NAMES);
    await play(0);
    await wait(2000);
    expect(now()).toMatchObject({ state: 'loading', address: relay('/r2') });
    // During the search a lost stream returns to starting, as a repeated request may still bring
    // it.
    controller.surPerteRelecture();
    expect(now()).toMatchObject({ state: 'starting', address: undefined });
    await wait(3000);
    controller.playerFailed();
    expect(now()).toMatchObject({ state: 'error', error: 'Playback error' });
    // Requests go out at 0 s and then every 5 s up to 75 s, 16 in all. 2, 3 and 75 s bring the
    // clock to 80 s, where the last of them has had its 5 s as well. The player's failure on the
    // way shows as an error for a while but does not shorten the search.
    await wait(74_999);
    expect(now()).toMatchObject({ state: 'loading', error: undefined });
    await wait(1);
    expect(now()).toMatchObject({ state: 'error', error: NO_STREAM });
    expect(commands()).toEqual(['stop', ...Array<string>(16).fill('play'), 'stop']);
  });

  test.each([
    ['shows a picture', (controller: PlaybackController) => controller.playerLoaded()],
    ['is announced', () => announce()],
  ])('are not asked for again once the stream %s', async (_, happen) => {
    const { controller, play } = open(NAMES);
    await play(0);
    await wait(2000);
    happen(controller);
    await wait(100_000);
    expect(server.asked(isPlay)).toHaveLength(1);
  });

  test('end when the unit goes offline meanwhile', async () => {
    const { play, now } = open(NAMES);
    await play(0);
    server.reply(isPlay, { message: 'OFFLINE' });
    await wait(60_000);
    expect(now()).toMatchObject({ state: 'offline', error: 'Camera does not respond.', address: undefined });
    // The first request was answered ONLINE; the repeat after 5 s hears OFFLINE and ends the
    // search, hence two.
    expect(server.asked(isPlay)).toHaveLength(2);
  });
});

test.each([
  [200, 'offline', 'Camera does not respond.'],
  [500, 'error', 'Connection error'],
])('a first reply of %d without a unit ends in "%s"', async (status, state, error) => {
  server.reply(isPlay, { message: 'OFFLINE' }, status);
  const { play, now } = open(NAMES);
  await play(0);
  expect(now()).toMatchObject({ state, error });
  expect(jest.getTimerCount()).toBe(0);
});

test('a late reply to an earlier pick starts no second search and stops nothing', async () => {
  const { play, now } = open(NAMES);
  // Holds the first pick alone: the list for index 7 begins with 08:07 and passes.
  const release = server.hold((request) => isPlay(request) && request.params.filelist!.startsWith('08:00'));
  await play(0);
  await play(7);
  release();
  await wait(5000);
  // The last play is the repeat for index 7 after 5 s; a search started by the late reply would
  // add a further one.
  expect(commands()).toEqual(['stop', 'play', 'stop', 'play', 'play']);
  expect(server.asked(isPlay)[2]?.params.filelist).toBe('08:07:00,08:08:00,08:09:00');
  expect(now().currentIndex).toBe(7);
});

test('a notice that overtakes the reply holds, and a loss then is not waited out for ever', async () => {
  const { controller, play, now } = open(NAMES);
  const release = server.hold(isPlay);
  await play(0);
  announce({ server: 'r9' });
  release();
  await wait(4000);
  expect(now().address).toBe(relay('/r9'));
  // The notice has ended the search, so nothing would bring the stream back and the loss has to be
  // an error.
  controller.surPerteRelecture();
  expect(now().state).toBe('error');
});

test('notices of live video, of another unit and after a stop are ignored', async () => {
  const { controller, play, now } = open(WINDOWS);
  await play(0);
  announce({ mode: 'LIVE' });
  announce({ imei: '1' });
  expect(now().state).toBe('starting');
  controller.stopPlayback();
  announce();
  expect(now()).toMatchObject({ state: 'idle', address: undefined });
});

test.each([
  ['before the picture', 700, true],
  ['never under a picture that plays', 100, false],
])('sound is switched on %s', async (_, loadsAfter, hasAudio) => {
  const { controller, play, now } = open(WINDOWS);
  list({ audioCodec: 'aac' });
  await play(0);
  announce({ flvUrl: `/video/live/1/${IMEI}.flv` });
  await wait(loadsAfter);
  // At 700 ms the registry has already told of the sound; at 100 ms the picture comes first, and
  // hasAudio stays false even 5 s later.
  controller.playerLoaded();
  announce({ server: 'local' });
  await wait(5000);
  expect(now()).toMatchObject({ state: 'playing', address: relay(''), hasAudio });
});

// The columns are the index played, the minutes until the loss, the index shown then, and the
// index and state after it. A request from 3 covers the five recordings 3 to 7: after 2.5 minutes
// 5 is half seen and starts anew, after 7 minutes the count has stopped at 7 and 8 follows. From 7
// the day ends at 9, so nothing is left to ask for.
test.each([
  ['at once', 3, 0, 3, 4, 'starting'],
  ['after two and a half minutes', 3, 2.5, 5, 5, 'starting'],
  ['well after its five recordings', 3, 7, 7, 8, 'starting'],
  ['after the day’s last recordings', 7, 3, 9, 9, 'playing'],
])('a stream lost %s goes on with what was not seen', async (_, from, minutes, shown, currentIndex, state) => {
  const { controller, now } = await playing(from);
  await wait(minutes * 60_000);
  expect(now()).toMatchObject({ playingTime: files[shown], currentIndex: shown });
  controller.surPerteRelecture();
  expect(now()).toMatchObject({ currentIndex, state });
});

test('the current recording is found again in a list that has moved up', async () => {
  const { controller, now } = await playing(3);
  // Without the first two files 08:03 moves from index 3 to 1, so the next is 2; counting on from
  // the old index would give 08:06.
  controller.setRecordings({ ...NAMES, files: files.slice(2) });
  controller.playNext();
  expect(now()).toMatchObject({ currentIndex: 2, playingTime: '08:04:00' });
});

test('after some minutes the next and the former recording are those beside the one that shows, over a gap too', async () => {
  // With 08:04 gone, the recordings from index 3 are 08:03, 08:05 and 08:06, so after two minutes
  // the third shows, though adding the minutes to 08:03 would give 08:05.
  const [gap, from] = [NAMES.entries.filter(({ t }) => t !== '08:04:00'), 3];
  for (const [step, time] of [
    ['playNext', '08:07:00'],
    ['playPrev', '08:05:00'],
  ] as const) {
    const { controller, now } = await playing(from, { ...NAMES, entries: gap, files: gap.map(({ t }) => t) });
    await wait(2 * 60_000);
    expect(now().playingTime).toBe('08:06:00');
    controller[step]();
    expect(now().playingTime).toBe(time);
  }
});

describe.each<[string, (opened: ReturnType<typeof open>) => void]>([
  ['the application goes to the background', () => appState.change('background')],
  ['the screen is covered', ({ controller }) => controller.leave()],
  ['the screen closes', ({ close }) => close()],
  ['another channel shows', ({ controller }) => controller.setRecordings({ ...NAMES, channel: 2 })],
])('when %s', (_, leave) => {
  test('the unit is stopped without any timer', async () => {
    const opened = await playing(0);
    leave(opened);
    expect(commands()).toEqual(['stop', 'play', 'stop']);
    expect(opened.now()).toMatchObject({ state: 'idle', address: undefined });
    expect(jest.getTimerCount()).toBe(0);
  });

  // 0 holds the first request; 5000 lets that one through and holds the repeat that follows 5 s
  // later.
  test.each([
    ['first', 0],
    ['repeated', 5000],
  ])('a %s request that is under way is stopped at once, and again behind its reply', async (__, after) => {
    const opened = open(NAMES);
    if (after) await opened.play(0);
    const release = server.hold(isPlay);
    await (after ? wait(after) : opened.play(0));
    server.requests.length = 0;
    leave(opened);
    expect(commands()).toEqual(['stop']);
    release();
    announce();
    await wait(100_000);
    // The first stop may reach the unit before the held play takes effect, hence a second one once
    // the reply is in.
    expect(commands()).toEqual(['stop', 'stop']);
    expect(opened.now().state).toBe('idle');
  });
});

test('a late reply to a closed screen leaves what the next one plays', async () => {
  const first = open(NAMES);
  const release = server.hold((request) => isPlay(request) && request.params.filelist!.startsWith('08:00'));
  await first.play(0);
  first.close();
  await playing(5);
  release();
  await wait();
  // A stop behind the late reply would end the stream of the second screen.
  expect(commands().at(-1)).toBe('play');
});

test('requests that were lost are not sent again once another recording has been picked', async () => {
  const { play } = open(WINDOWS);
  server.offline = true;
  await play(0);
  server.offline = false;
  await play(5);
  // Leaves time for a repeat of the lost stop or play to appear.
  await wait(3000);
  expect(commands()).toEqual(['stop', 'play']);
});
