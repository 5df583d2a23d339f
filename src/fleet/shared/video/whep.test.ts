/*
 * Runs `whepStart` against fake timers, a wire that records its requests and a fake peer whose
 * events are fired by hand. `send` answers a GET from `relay`, a POST from `posts` and anything
 * else with an empty success. `start` begins an exchange and lets waiting promises run; a test
 * then moves the clock and compares callbacks, peer calls and requests. The fixtures are module
 * variables set anew before each test, so `relay` and `posts` must be changed before `start` is
 * called.
 */
import { RequestFailed, type WireReply, type WireRequest } from '@/core/server/wire';

import type { WhepOptions } from './whep';

/** Replies in order, the last one again and again; a held one comes when its function is called. */
type Reply = Partial<WireReply> | Error | Promise<Partial<WireReply>>;
let relay: Reply;
let posts: Reply[];
let requests: WireRequest[];
let whep: typeof import('./whep');
let phone: typeof import('@/platform/web_rtc/index.fake');

const asked = (method: string) => requests.filter((request) => request.method === method).map(({ url }) => url);
/**
 * Only the last part of the location counts: `/somewhere/session-7/` ends up as `session-7` below
 * the address that was posted to.
 */
const READY = { status: 201, headers: { location: '/somewhere/session-7/' }, body: 'session' };
const json = (body: object) => ({ body: JSON.stringify(body) });

beforeEach(() => {
  jest.useFakeTimers();
  // The relay's refusal is remembered for the whole run, so each test has a run of its own.
  jest.isolateModules(() => {
    // Both are loaded within the same isolated run as the wire below. Loaded outside it, the fake
    // peer list and the installed `send` would belong to other copies than the ones that `whep`
    // uses.
    whep = require('./whep');
    phone = require('@/platform/web_rtc');
    require('@/core/server/wire').setWire({ clearCookies() {}, send });
  });
  requests = [];
  relay = json({ whepUrl: '/video/whep/1/86', iceServers: [{ urls: 'stun:relay' }] });
  posts = [READY];
});
afterEach(() => jest.useRealTimers());

async function send(request: WireRequest): Promise<WireReply> {
  requests.push(request);
  const reply = request.method === 'GET' ? relay : request.method === 'POST' ? next() : {};
  if (reply instanceof Error) throw reply;
  return { status: 200, headers: {}, body: '', ...(await reply) };
}

const next = () => (posts.length > 1 ? posts.shift()! : posts[0]!);

async function start(options: Partial<WhepOptions> = {}) {
  const events: string[] = [];
  const handle = whep.whepStart({
    imei: '86',
    channel: 1,
    onReady: () => events.push('ready'),
    onFail: (reason) => events.push(reason),
    ...options,
  });
  // Moving the clock by nothing still runs the waiting promises, so with the usual fixtures the
  // relay has been asked, the offer posted and the answer applied when this returns.
  await jest.advanceTimersByTimeAsync(0);
  // There is no peer when the relay gave no address or is still silent; such tests must use only
  // the events and the handle.
  return { events, handle, peer: phone.fakeWebRtc.peers[0]! };
}

test('offers to receive, takes the answer, is ready once and tells the relay when it ends', async () => {
  const { events, handle, peer } = await start({ server: 'r 1' });
  // The host is taken from the request itself, so the test does not depend on the configured
  // server.
  const [server] = asked('GET')[0]!.split('/video/');
  expect(asked('GET')).toEqual([`${server}/video/r%201/api/webrtc?deviceId=86&channel=1`]);
  // Behind a relay that never answers, the picture would otherwise stay black.
  expect(requests[0]?.timeout).toBe(11_000);
  expect(peer.iceServers).toEqual([{ urls: 'stun:relay' }]);
  expect(requests[1]).toMatchObject({ body: 'offer', headers: { 'Content-Type': 'application/sdp' } });
  expect(peer.calls).toEqual(['receive video', 'receive audio', 'local offer', 'remote answer session']);
  peer.events.onConnectionState?.('connected');
  // Both kinds of event can report success, and the second one must not call `onReady` again.
  peer.events.onIceConnectionState?.('completed');
  peer.events.onConnectionState?.('failed');
  // Well past the 11 seconds of the time limit: being ready must have cleared its timer, or a
  // failure would follow here.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(events).toEqual(['ready']);
  expect(peer.calls).not.toContain('close');
  handle.stop();
  // The second stop finds no session address left, so there is one DELETE and not two.
  handle.stop();
  expect(peer.calls).toContain('close');
  expect(asked('DELETE')).toEqual([`${server}/video/whep/1/86/session-7`]);
});

test('a connection that ends after it was ready is lost, once; one that wavers is not', async () => {
  const [onLost, stillness] = [jest.fn(), [] as boolean[]];
  const { events, peer } = await start({ onLost, onStill: (isStill) => stillness.push(isStill) });
  // The first `connected` makes it ready and reports no stillness. After that `disconnected` gives
  // true and the next `connected` gives false.
  for (const state of ['connected', 'disconnected', 'connected']) peer.events.onConnectionState?.(state);
  expect([onLost.mock.calls, stillness]).toEqual([[], [true, false]]);
  peer.events.onIceConnectionState?.('failed');
  // The first failure has ended the running state, so this one is treated as a failure before
  // readiness and dropped, because the outcome is already decided.
  peer.events.onConnectionState?.('failed');
  expect([events, onLost.mock.calls.length]).toEqual([['ready'], 1]);
});

test('posts again every 900 ms while the stream is not ready', async () => {
  posts = [{ status: 404 }, { status: 503 }, READY];
  const { events, peer } = await start();
  // The waits add up: posts go out at 0, 900 and 1800 ms. The last 5000 ms end at 6800 ms, still
  // within the time limit, and show that a successful reply ends the posting.
  for (const [wait, count] of [
    [899, 1],
    [1, 2],
    [899, 2],
    [1, 3],
    [5000, 3],
  ] as const) {
    await jest.advanceTimersByTimeAsync(wait);
    expect(asked('POST')).toHaveLength(count);
  }
  peer.events.onIceConnectionState?.('connected');
  expect(events).toEqual(['ready']);
});

// Twenty reposts would take 18 seconds, so the limit of 11 seconds comes first. With three
// allowed, posts go out at 0, 900, 1800 and 2700 ms, and the fourth refusal is final. A 403 or a
// network failure is not tried again.
test.each([
  ['its time is over', [{ status: 404 }], { whepAttempts: 20 }, 'timeout'],
  ['its tries are used up', [{ status: 409 }], { whepAttempts: 3 }, 'whep-notready-409'],
  ['the relay refuses', [{ status: 403 }], {}, 'whep-403'],
  ['the network fails', [new RequestFailed('Connection error')], {}, 'Connection error'],
])('fails once when %s', async (_, replies, options, reason) => {
  posts = replies;
  const { events, peer } = await start(options);
  await jest.advanceTimersByTimeAsync(60_000);
  const sent = requests.length;
  await jest.advanceTimersByTimeAsync(60_000);
  // A late success must not turn a reported failure into a ready picture.
  peer.events.onConnectionState?.('connected');
  expect(events).toEqual([reason]);
  expect(peer.calls).toContain('close');
  expect(requests).toHaveLength(sent);
  expect(jest.getTimerCount()).toBe(0);
});

// The error reply carries an address in its body, and the outcome shows that it is not used.
test.each([
  ['a reason', json({ reason: 'no such camera' }), 'no such camera'],
  ['an error', { status: 502, body: '{"whepUrl":"/video"}' }, 'no-whep-url'],
  ['nonsense', { body: '<html>' }, 'no-whep-url'],
])('asks for no connection when the relay answers with %s', async (_, reply, reason) => {
  relay = reply;
  const { events } = await start();
  expect(events).toEqual([reason]);
  expect(phone.fakeWebRtc.peers).toHaveLength(0);
  // Just the reason `disabled` switches WebRTC off for the run; other failures leave the next
  // start free to ask again.
  expect(whep.whepSupported()).toBe(true);
});

test('a relay without WebRTC is asked once, a phone without it asks none', async () => {
  relay = json({ reason: 'disabled' });
  expect((await start()).events).toEqual(['disabled']);
  expect(whep.whepSupported()).toBe(false);
  // Both starts share the module state of this test, so the second fails before it sends a
  // request.
  expect((await start()).events).toEqual(['no-webrtc']);
  expect(requests).toHaveLength(1);
});

test('waits for its own addresses, but not for ever', async () => {
  const { createPeerConnection } = phone.webRtc;
  // The state stays at `gathering` and no event ends it, so the 2500 ms limit alone lets the offer
  // go out.
  phone.webRtc.createPeerConnection = (...given) => ({
    ...createPeerConnection(...given),
    iceGatheringState: () => 'gathering',
  });
  await start();
  await jest.advanceTimersByTimeAsync(2499);
  expect(asked('POST')).toHaveLength(0);
  await jest.advanceTimersByTimeAsync(1);
  expect(asked('POST')).toHaveLength(1);
});

test('stopped before the relay answers, it does nothing more', async () => {
  // The promise's constructor runs at once and puts its resolver here, which lets the test choose
  // when the reply comes.
  let answer = (_: Partial<WireReply>) => {};
  const reply = relay;
  relay = new Promise((done) => (answer = done));
  const { events, handle } = await start();
  handle.stop();
  answer(await (reply as Partial<WireReply>));
  await jest.advanceTimersByTimeAsync(60_000);
  expect([events, phone.fakeWebRtc.peers, requests.length]).toEqual([[], [], 1]);
});

test('stopped while its offer is out, it ends the session when the answer comes', async () => {
  let answer = (_: Partial<WireReply>) => {};
  posts = [new Promise((done) => (answer = done))];
  const { events, handle, peer } = await start();
  handle.stop();
  // The session has no known address until the POST is answered, so the DELETE has to wait for
  // that answer.
  expect(asked('DELETE')).toHaveLength(0);
  answer(READY);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(asked('DELETE')).toHaveLength(1);
  // That `close` is still the last call shows that the late answer was not applied to the closed
  // peer.
  expect([events, peer.calls.at(-1)]).toEqual([[], 'close']);
});
