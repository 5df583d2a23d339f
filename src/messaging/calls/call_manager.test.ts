import { createSession } from '@/core/session/session_store';
import { newest } from '@/core/socket/fake_socket';
import { wsManager } from '@/core/socket/socket';
import { useDemoServer } from '@/core/testing';
import { fakeWebRtc, webRtc } from '@/platform/web_rtc/index.fake';
import type { MediaStream } from '@/platform/web_rtc/types';

import { useChatNetwork, type Visitor } from '../testing';
import { WebRTCCallManager, type CallRecord, type CallState } from './call_manager';

const server = useDemoServer();
const network = useChatNetwork(server);
const settle = (milliseconds = 100) => jest.advanceTimersByTimeAsync(milliseconds);

let calls: WebRTCCallManager;
let now: { state: CallState; call?: CallRecord };
let other: Visitor;
/** Every microphone and camera that was opened, and whether it still is. */
let open: boolean[] = [];

function microphone(): MediaStream {
  const at = open.push(true) - 1;
  const track = { kind: 'audio', enabled: true, stop: () => void (open[at] = false) };
  return { id: `own ${at}`, getTracks: () => [track], getAudioTracks: () => [track], getVideoTracks: () => [] };
}

beforeEach(async () => {
  jest.useFakeTimers();
  open = [];
  Object.assign(fakeWebRtc, { available: true, peers: [], microphone: microphone() });
  calls = new WebRTCCallManager();
  calls.install();
  now = { state: 'idle' };
  calls.onState((state, call) => (now = { state, call }));
  await network.join('demo');
  other = network.visit('dispatcher');
});
afterEach(async () => {
  calls.hangup();
  await settle(120_000);
  // The manager of one test must not answer the next one's calls.
  wsManager.destroy();
  jest.useRealTimers();
});

const heard = (verb: string) => other.heard.filter((line) => line.startsWith(`CHAT|${verb}|`));
const offer = (id = 'c1') => other.say(`CHAT|CALL_OFFER|100|0|${id}|{"type":"offer","sdp":"a|b","withVideo":false}`);

test('a call is placed, answered, muted and ended', async () => {
  expect(await Promise.all([calls.startCall(100, 8, 'Dispatcher'), calls.startCall(100, 9, 'Chantal')])).toEqual([
    true,
    false,
  ]);
  expect(now).toMatchObject({ state: 'calling', call: { peerName: 'Dispatcher' } });
  const id = now.call!.callId;
  expect(heard('OFFER')).toHaveLength(1);
  const [peer] = fakeWebRtc.peers;

  other.say(`CHAT|CALL_ICE|100|0|${id}|{"candidate":"early"}`);
  // Another user's answer, and one to another call.
  network.visit('partner').say('CHAT|CALL_ANSWER|100|0|x|{"sdp":"false"}');
  other.say(`CHAT|CALL_ANSWER|100|0|${id}|{"type":"answer","sdp":"s|t"}`);
  await settle();
  expect(now.state).toBe('connecting');
  expect(peer!.calls).toEqual(['send audio', 'local offer', 'remote answer s|t', 'candidate early']);
  peer!.events.onConnectionState?.('connected');
  peer!.events.onConnectionState?.('disconnected');
  // Anybody can leave the id out.
  network.visit('partner').say('CHAT|CALL_HANGUP|100|0||');
  expect([now.state, calls.toggleAudio()]).toEqual(['connected', true]);

  // Somebody who was told that this phone is busy gives up.
  offer('c2');
  other.say('CHAT|CALL_HANGUP|100|0|c2|user');
  await settle();
  expect([now.state, heard('REJECT').length]).toEqual(['connected', 1]);
  // The other party's second window, which still rang.
  other.say(`CHAT|CALL_REJECT|100|0|${id}|`);
  expect(now.state).toBe('connected');

  other.say(`CHAT|CALL_HANGUP|100|0|${id}|user`);
  await settle(400);
  expect([now.state, open]).toEqual(['idle', [false]]);
  expect(calls.toggleAudio()).toBe(false);
});

test('a call that comes in is answered once, and refused while its answer is being made', async () => {
  offer();
  expect(now).toMatchObject({ state: 'ringing', call: { peerName: 'Dispatcher', remoteSdp: 'a|b' } });
  other.say('CHAT|CALL_ICE|100|0|c1|{"candidate":"one"}');
  expect(await Promise.all([calls.answerCall(), calls.answerCall()])).toEqual([true, false]);
  expect(fakeWebRtc.peers[0]!.calls).toEqual(['send audio', 'remote offer a|b', 'local answer', 'candidate one']);
  calls.hangup();
  expect(heard('HANGUP').at(-1)).toMatch(/\|c1\|user$/);
  await settle(400);

  let give = (_stream: MediaStream) => {};
  jest.spyOn(webRtc, 'openMicrophone').mockReturnValueOnce(new Promise((done) => (give = done)));
  offer('c3');
  const answering = calls.answerCall();
  await settle();
  calls.rejectCall();
  give(microphone());
  expect(await answering).toBe(false);
  await settle(400);
  expect([now.state, open]).toEqual(['idle', [false, false]]);
});

test('a stranger neither silences nor answers a call that is not his', async () => {
  const stranger = network.visit('partner');
  const interfere = () => {
    for (const verb of ['HANGUP', 'REJECT', 'BUSY', 'ANSWER', 'ICE'])
      stranger.say(`CHAT|CALL_${verb}|100|0||{"sdp":"false","candidate":"false"}`);
  };
  offer();
  interfere();
  expect(now.state).toBe('ringing');
  // The other party's phone needs no id.
  other.say('CHAT|CALL_HANGUP|100|0||');
  await settle(400);
  expect(now.state).toBe('idle');

  await calls.startCall(100, 8, 'Dispatcher');
  interfere();
  await settle();
  expect([now.state, fakeWebRtc.peers[0]!.calls]).toEqual(['calling', ['send audio', 'local offer']]);
  // The server's own line, which names nothing but the call.
  newest().say(`CHAT|REJECT|${now.call!.callId}`);
  expect(now.state).toBe('ended');
});

const signOut = () => createSession().logout();
const enterAnother = () => server.signIn('partner');

test.each([
  ['rings', 'a sign-out', () => offer(), signOut, ['REJECT']],
  ['is being placed', 'a sign-out', () => void calls.startCall(100, 8, 'Dispatcher'), signOut, []],
  ['waits for an answer', 'another account', () => calls.startCall(100, 8, 'Dispatcher'), enterAnother, ['HANGUP']],
  ['runs', 'a sign-out', () => (offer(), calls.answerCall()), signOut, ['HANGUP']],
])('a call that %s ends with %s, and whoever has heard of it is told', async (_, _reason, begin, leave, told) => {
  await begin();
  const opened = fakeWebRtc.peers.length > 0;
  await leave();
  await settle(400);
  expect([now.state, open]).toEqual(['idle', [!opened]]);
  expect(['HANGUP', 'REJECT'].filter((verb) => heard(verb).length)).toEqual(told);
});

test('nobody rings or calls for ever, and a refused microphone ends the call', async () => {
  offer();
  await settle(65_500);
  expect(now.state).toBe('idle');
  expect(await calls.startCall(100, 8, 'Dispatcher', true)).toBe(true);
  await settle(60_500);
  expect(now.state).toBe('idle');
  expect(heard('HANGUP').at(-1)).toMatch(/timeout$/);
  fakeWebRtc.microphone = undefined;
  expect(await calls.startCall(100, 8, 'Dispatcher')).toBe(false);
  await settle(400);
  expect([now.state, open]).toEqual(['idle', [false]]);
});

test('without an answer about relays a call goes on after three seconds; without a connection it is not placed', async () => {
  const socket = newest();
  const { send } = socket;
  socket.send = (line) => void (line.includes('GET_TURN') || send.call(socket, line));
  const starting = calls.startCall(100, 8, 'Dispatcher');
  await settle(2900);
  expect(fakeWebRtc.peers).toHaveLength(0);
  await settle(200);
  expect(await starting).toBe(true);
  expect(fakeWebRtc.peers[0]!.iceServers).toHaveLength(1);
  calls.hangup();
  await settle(400);

  network.drop();
  jest.spyOn(console, 'warn').mockImplementationOnce(() => {});
  const lost = calls.startCall(100, 8, 'Dispatcher');
  await settle(3500);
  expect([await lost, now.state, open]).toEqual([false, 'idle', [false]]);
});
