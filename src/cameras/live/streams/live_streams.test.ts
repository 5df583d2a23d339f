/*
 * Runs whole live screens against a demo server on a fake clock, and checks which commands the
 * server received and what state each channel ends in. `open` builds a described screen in front,
 * `pass` moves the clock, and `commands` gives the starts and stops in order, as in "1 2 stop".
 * Many of the times follow from 800 ms before a first start, 700 ms between the starts of a full
 * grid, and 10 s before a covered screen stops its unit. Replies can be held back to let events
 * overtake each other.
 */
import { config } from '@/config';
import { tokenStorage } from '@/core/server/credentials';
import { authApi } from '@/core/session/auth_api';
import { wsManager } from '@/core/socket/socket';
import { useDemoServer } from '@/core/testing';
import { appState } from '@/platform/app_state/index.fake';

import { invalidateRegistry } from '../../api/relay';
import type { CameraChannels } from '../../frame/channels';
import { PlaybackController } from '../../playback/controller';
import { LiveStreams } from './live_streams';

const server = useDemoServer();
type Asked = { path: string; params: Record<string, string | undefined> };
/**
 * These predicates pick requests for three uses: to set a reply, to hold it back, and to count
 * what was asked.
 */
const starts = ({ params }: Asked) => params.task === 'start_streaming';
const stops = ({ params }: Asked) => params.task === 'stop_streaming';
const registry = ({ path }: Asked) => path === '/video/api/streams';

/**
 * The async form also lets promises settle between timers, so `pass(0)` finishes awaited steps
 * without moving the clock.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
const answer = (message: string) => server.reply(starts, { message });
const list = (...streams: object[]) => server.reply(registry, streams);
const say = (line: string) => wsManager.dispatch(line.split('|')[0]!, line.split('|'), line);
/** The channels that were started, and the stops, as the server got them. */
const commands = () =>
  server
    .asked((one) => starts(one) || stops(one))
    .map((one) => (stops(one) ? 'stop' : one.params.camid))
    .join(' ');

/**
 * Collected so that a failing test still gets its screens closed. Closing twice does no harm, as
 * the second call returns at once.
 */
const opened: (() => void)[] = [];
function open(cables: number[], unit: Partial<CameraChannels> = {}) {
  const live = new LiveStreams(101);
  live.describe({ cables, total: 4, isJtt: true, imei: '86', ready: true, ...unit });
  const close = live.open();
  opened.push(close);
  // Only now does the screen count as watched, so the 800 ms before the first start run from here.
  live.setPlace('front');
  const stream = (number = 1) => live.channel(number).stream.get();
  const states = () => cables.map((number) => stream(number).status).join(' ');
  return { live, close, stream, states };
}

beforeEach(async () => {
  jest.useFakeTimers();
  appState.reset();
  // Otherwise a listing fetched in one test could answer the lookups of the next.
  invalidateRegistry();
  await server.signIn();
  // By default nothing is listed and every start is taken; a test that needs more sets its own
  // replies over these.
  list();
  answer('ONLINE');
});
afterEach(async () => {
  opened.splice(0).forEach((close) => close());
  // Lets what closing has set off settle while the fake clock is still in place.
  await pass(0);
  jest.useRealTimers();
});

describe('starting', () => {
  test('nothing starts before the unit is described; then a full grid starts one by one', async () => {
    const { live } = open([1], { ready: false });
    await pass(5000);
    live.describe({ cables: [2, 3, 4, 5, 6], total: 6, isJtt: null, imei: '86', ready: true });
    // One millisecond short of the 800; the next 701 reach 1500, when the second channel's turn
    // comes. Channel 6 is beyond the grid of four and never starts.
    await pass(799);
    expect(commands()).toBe('');
    await pass(701);
    expect(commands()).toBe('2 3');
    await pass(9000);
    expect(commands()).toBe('2 3 4 5');
    // Channel 1, selected at first, is not among the cables, so the selection moves to the first
    // one there is.
    expect(live.view.get()).toMatchObject({ layout: 'grid', selected: 2 });
  });

  // The replies read status, relay, address. The relay's name is encoded in the path but kept as
  // it came in the store, and the foreign address of the second row is not used.
  test.each([
    ['ONLINE', 'loading', '/video/local/live/1/86.flv', ''],
    ['REMOTE|a b|https://elsewhere.test/x.flv', 'loading', '/video/a%20b/live/1/86.flv', 'a b'],
    ['STARTING||/video/east/live/1/86.flv', 'loading', '/video/east/live/1/86.flv', 'east'],
    ['BUSY', 'offline', '', ''],
  ])('after the reply %s the channel is %s, and stays so', async (reply, status, path, relay) => {
    answer(reply);
    const { stream } = open([1]);
    // Longer than the 60 s limit, so a poll that wrongly went on waiting would show up as an
    // error.
    await pass(70_000);
    expect(stream()).toMatchObject({ status, flvUrl: path && config.mainServer + path, server: relay });
  });

  test('a unit that never sends is asked once more after 15 s, and given up after 60 s', async () => {
    answer('STARTING');
    const { stream } = open([1]);
    // The start goes at 800 ms and polling begins with its answer, so 14 s later the fourteenth
    // tick has written "14".
    await pass(800 + 14_000);
    expect([commands(), stream().message]).toEqual(['1', { text: 'Waiting for camera...', count: '14' }]);
    // Brings the wait to 59,999 ms: the one resend at 15 s is out, and the limit is a millisecond
    // away.
    await pass(45_999);
    expect([commands(), stream().status]).toEqual(['1 1', 'starting']);
    await pass(1);
    expect(stream()).toMatchObject({ status: 'error', error: 'Camera not responding' });
  });

  test('a slow phone waits no longer for it', async () => {
    answer('STARTING');
    const { stream } = open([1]);
    await pass(800);
    // Its timers run at half the speed of its clock.
    for (let second = 0; second < 31; second++) {
      // Each round adds two seconds to the clock but one to the timers, so tick n sees 2n - 1
      // seconds: 21 at the eleventh, and 61, past the limit, at the thirty-first.
      if (second === 11) expect(stream().message?.count).toBe('21');
      await pass(1000);
      jest.setSystemTime(Date.now() + 1000);
    }
    expect([commands(), stream().error]).toEqual(['1 1', 'Camera not responding']);
  });

  test('four channels that wait cost one request to the registry in a second and a half', async () => {
    answer('STARTING');
    const { states } = open([1, 2, 3, 4]);
    // The last of the four starts at 800 + 3 × 700 = 2900 ms, so all of them are polling from here
    // on.
    await pass(3000);
    const before = server.asked(registry).length;
    await pass(12_000);
    // 12 s at one request per 1.5 s make 8; four channels asking each second for themselves would
    // make 48.
    expect(server.asked(registry).length - before).toBeLessThanOrEqual(8);
    list({ deviceId: '86' });
    await pass(2500);
    expect(states()).toBe('loading loading loading loading');
  });

  test('a unit that starts all its cameras together gets one command, and one more from each channel that waits', async () => {
    open([1, 2], { isJtt: false });
    // Both channels start at 800 ms and share one command. Their 15 s of waiting are not over yet,
    // so no resend has gone.
    await pass(15_000);
    expect(server.asked(starts).map(({ params }) => [params.camid, params.channels])).toEqual([['3', '2']]);
    await pass(30_000);
    // By 45 s each of the two channels has sent its single resend, which makes three commands.
    expect(commands()).toBe('3 3 3');
  });

  test('a notice brings the picture of a channel that waits, which no late reply and no second notice disturbs', async () => {
    answer('OFFLINE');
    const release = server.hold(starts);
    const { live, stream } = open([1]);
    await pass(800);
    // A recording, another unit and another channel: none of these may touch the waiting channel
    // 1.
    for (const foreign of ['86|1||||PLAYBACK', '87|1', '86|2']) say(`STREAM_READY|${foreign}`);
    expect([stream(1).status, stream(2).status]).toEqual(['starting', 'idle']);
    say('STREAM_READY|86|1||/video/live/1/86.flv');
    live.channel(1).onChannelLoad();
    const playing = stream();
    say('STREAM_READY|86|1');
    release();
    await pass(1000);
    // The very same object, not just an equal one, shows that neither the second notice nor the
    // late "OFFLINE" wrote to the store.
    expect(stream()).toBe(playing);
    expect(playing.status).toBe('playing');
  });

  test('a channel that is shown alone learns of its sound', async () => {
    // A single cable gives the single layout, without which the look for the sound is skipped.
    const { stream } = open([1]);
    await pass(800);
    list({ deviceId: '86', audioCodec: 'aac', dar: '4:3' });
    await pass(600);
    expect(stream()).toMatchObject({ status: 'loading', audioCodec: 'aac', dar: '4:3' });
  });

  test('a lost stream is started three times in a row; a picture in between counts anew', async () => {
    const { live, stream } = open([1]);
    const told = [];
    for (let loss = 0; loss < 5; loss++) {
      await pass(1500);
      // The loaded picture sets the count back, so the second loss reads "1/3" again.
      if (loss === 1) live.channel(1).onChannelLoad();
      live.channel(1).onChannelStreamLost();
      told.push(stream().message?.count ?? stream().error);
    }
    expect(told).toEqual(['1/3', '1/3', '2/3', '3/3', 'Stream unavailable']);
  });

  test('a channel whose stream ended unseen, or stands still, is started again as soon as it is looked at', async () => {
    const { live, states } = open([1, 2]);
    await pass(1500);
    for (const number of [1, 2]) live.channel(number).onChannelLoad();
    live.channel(2).onChannelStill(true);
    live.select(2);
    live.select(1);
    // Selecting channel 2 restarts it because its picture stands still; channel 1 moves, so
    // selecting it changes nothing.
    expect(states()).toBe('playing starting');
    live.channel(1).onChannelRetry();
    await pass(1500);
    expect([commands(), states()]).toEqual(['1 2 2 1', 'loading loading']);
    // Only a playing channel takes this as a loss; one that is loading keeps its stream.
    live.channel(1).onChannelRetry();
    expect(states()).toBe('loading loading');
  });
});

describe('stopping', () => {
  type Opened = ReturnType<typeof open>;
  // The order matters: a later test takes the first two entries by position.
  const WAYS_OUT: [string, (screen: Opened) => void][] = [
    ['the background', () => appState.change('background')],
    ['the recordings', ({ live }) => live.setPlace('playback')],
    ['the switch', ({ live }) => live.toggleStreams()],
    ['closing', ({ close }) => close()],
    ['the end of the session', () => void authApi.forget()],
  ];

  describe.each(WAYS_OUT)('by %s', (_, leave) => {
    test('one stop goes without any timer, and no start follows: neither a staggered one nor one after a loss', async () => {
      const screen = open([1, 2, 3, 4]);
      // Channels 1 and 2 have started, 3 and 4 still wait for their turn. The loss that follows
      // adds a pending restart of channel 1.
      await pass(1500);
      screen.live.channel(1).onChannelStreamLost();
      leave(screen);
      // Checked before the clock moves, since a stop that needed a timer would not go in the
      // background.
      expect(commands()).toBe('1 2 stop');
      await pass(70_000);
      expect([commands(), screen.states()]).toEqual(['1 2 stop', 'idle idle idle idle']);
    });

    test('a start that waits for the registry sends nothing', async () => {
      const release = server.hold(registry);
      const screen = open([1]);
      await pass(800);
      leave(screen);
      release();
      await pass(70_000);
      // The stop goes although no start did: the unit was marked as possibly streaming before the
      // search began.
      expect([commands(), screen.states()]).toEqual(['stop', 'idle']);
    });

    test('starts that are out may overtake the stop, so another follows their answers', async () => {
      answer('STARTING');
      const release = server.hold(starts);
      const screen = open([1, 2]);
      await pass(800);
      leave(screen);
      release();
      await pass(70_000);
      // Two answers arrive after the first stop, yet they lead to one further stop and not to one
      // each.
      expect([commands(), screen.states()]).toEqual(['1 2 stop stop', 'idle idle']);
    });

    test('a start that found no network is not sent again', async () => {
      const screen = open([1]);
      // The network is gone before the start at 800 ms, so that attempt fails and doesn't appear
      // among the commands.
      server.offline = true;
      await pass(1000);
      server.offline = false;
      leave(screen);
      await pass(70_000);
      expect(commands()).toBe('stop');
    });
  });

  test('a start and a stop that found no network go once more while they are wanted', async () => {
    const { close } = open([1]);
    // The first step is empty because the start comes by itself at 800 ms; the second one closes
    // the screen.
    for (const step of [() => {}, close]) {
      server.offline = true;
      step();
      await pass(1000);
      server.offline = false;
      await pass(2000);
    }
    expect(commands()).toBe('1 stop');
  });

  test('a stop goes again until it is taken, through half a minute without network and a failing server', async () => {
    const { close } = open([1]);
    await pass(800);
    server.offline = true;
    close();
    await pass(30_000);
    server.offline = false;
    server.reply(stops, '', 502);
    await pass(30_000);
    server.reply(stops, { success: true });
    // Ten quiet minutes show that the stops come to an end once one has been accepted.
    await pass(600_000);
    expect(commands()).toBe('1 stop stop');
  });

  test.each(WAYS_OUT.slice(0, 2))('a stop that waits behind another screen goes at once for %s', async (_, leave) => {
    const screen = open([1]);
    await pass(800);
    // Starts the 10 s wait. Leaving after 3 s must send the stop at once and also cancel the
    // timer, or a second stop would follow.
    screen.live.setPlace('covered');
    await pass(3000);
    expect(commands()).toBe('1');
    leave(screen);
    expect(commands()).toBe('1 stop');
    await pass(70_000);
    expect(commands()).toBe('1 stop');
  });

  test('a unit whose picture could not be played is stopped too', async () => {
    const { live } = open([1]);
    await pass(800);
    // The channel is in error now, but the stop depends on the unit's own mark and not on the
    // state of its channels.
    live.channel(1).onChannelError();
    live.setPlace('covered');
    await pass(10_000);
    expect(commands()).toBe('1 stop');
  });

  test('a late stop spares a recording that may be playing, and goes when that is left', async () => {
    const release = server.hold(starts);
    const { live } = open([1]);
    await pass(800);
    live.setPlace('playback');
    await pass(8000);
    release();
    await pass(60_000);
    // The start is answered while the recordings have the unit, and a second stop now could end a
    // recording.
    expect(commands()).toBe('1 stop');
    appState.change('background');
    // In the background the unit is no longer lent to the recordings, so the stop that was held
    // back goes at once.
    expect(commands()).toBe('1 stop stop');
  });

  test('no stop of one screen hits another that shows the same unit', async () => {
    const release = server.hold(starts);
    const first = open([1]);
    await pass(800);
    first.live.setPlace('covered');
    const second = open([2]);
    // Takes the first screen past its 10 s, while the second one is already among the unit's
    // watchers.
    await pass(15_000);
    first.close();
    release();
    await pass(15_000);
    expect(commands()).toBe('1 2');
    second.close();
    expect(commands()).toBe('1 2 stop');
  });

  test('nothing is sent in the name of the next account', async () => {
    const { live, close } = open([1, 2, 3, 4]);
    await pass(800);
    // Swaps the account without a sign-out, so the screen hears nothing of it and its remaining
    // starts and stops have to be held back elsewhere.
    tokenStorage.updateCache({ token: 'other', accountId: 7, subId: -1 });
    await pass(5000);
    live.setPlace('covered');
    close();
    await pass(70_000);
    expect(commands()).toBe('1');
  });
});

describe('coming back', () => {
  // The two absences lie on either side of the 10 s after which a covered screen stops its unit.
  test.each([
    ['before the stop finds the streams running', 9000, '', 0],
    ['after the stop starts them anew', 11_000, 'stop 1 2 3 4 6', 800],
  ])('%s, with the same channels and layout', async (_, away, sent, delay) => {
    list({ deviceId: '86' });
    const { live, states } = open([1, 2, 3, 4, 5, 6]);
    await pass(3000);
    // Channel 6 lies outside the grid and runs only because it was chosen, so it has to come back
    // along with 1 to 4, while 5 stays idle.
    live.switchChannel(6);
    live.setPlace('covered');
    await pass(away);
    if (sent) list();
    live.setPlace('front');
    // With the streams still running the channels start at once; after a stop they stay idle for
    // 800 ms first.
    expect(states().startsWith('idle')).toBe(delay > 0);
    await pass(20_000);
    expect([commands(), states()]).toEqual([sent, 'loading loading loading loading idle loading']);
    expect(live.view.get()).toMatchObject({ layout: 'single', selected: 6 });
  });

  test('a recording whose stop is slow is not taken for the live picture', async () => {
    const { live, states } = open([1]);
    await pass(800);
    live.setPlace('playback');
    // The listing now stands for the recording, which the registry still shows until its stop is
    // through.
    list({ deviceId: '86' });
    const release = server.hold(({ params }) => params.task === 'stop_history');
    new PlaybackController(101).stopPlayback();
    live.setPlace('front');
    await pass(2000);
    // The search waits for the held stop before it looks in the registry, so the entry of the
    // recording is not picked up.
    expect(states()).toBe('starting');
    list();
    release();
    await pass(0);
    expect(commands()).toBe('1 stop 1');
  });

  test('channels whose turn had not come are not forgotten', async () => {
    const { states } = open([1, 2, 3, 4]);
    // Only channel 1 has started by now; 2, 3 and 4 are merely queued, and the pause has to
    // remember them as well.
    await pass(900);
    appState.change('background');
    appState.change('active');
    // The last one is due at 800 + 3 × 700 = 2900 ms after the return.
    await pass(3000);
    expect(states()).toBe('loading loading loading loading');
  });

  test('switched on again, the chosen channel alone starts, behind the answer to the stop', async () => {
    const { live, states } = open([1, 2]);
    await pass(800);
    const release = server.hold(stops);
    live.toggleStreams();
    live.toggleStreams();
    await pass(1000);
    // Channel 1 is on its way but waits for the answer to the stop; a start sent now might be
    // ended by it.
    expect(commands()).toBe('1 2 stop');
    release();
    await pass(0);
    expect([commands(), states()]).toEqual(['1 2 stop 1', 'loading idle']);
  });

  test('switched off and on while the unit was being described, the chosen channel alone comes back', async () => {
    const { live, states } = open([1, 2], { ready: false });
    live.toggleStreams();
    // The description arrives while the streams are off. It uses up the first start, so switching
    // on again doesn't open the whole grid.
    live.describe({ cables: [1, 2], total: 2, isJtt: true, imei: '86', ready: true });
    live.toggleStreams();
    await pass(0);
    live.setPlace('covered');
    live.setPlace('front');
    await pass(1000);
    expect(states()).toBe('loading idle');
  });

  test('streams that are off stay off, until the user asks for a channel', async () => {
    const { live } = open([1, 2]);
    live.toggleStreams();
    appState.change('background');
    appState.change('active');
    await pass(5000);
    live.switchChannel(2);
    await pass(0);
    expect(live.view.get().isOff).toBe(false);
    appState.change('background');
    // The first stop comes from the switch. Going to the background while off adds none, and only
    // the start of channel 2 makes another one necessary.
    expect(commands()).toBe('stop 2 stop');
  });
});
