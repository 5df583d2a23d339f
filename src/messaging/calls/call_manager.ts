import { report } from '@/core/report';
import { onAccountChange } from '@/core/server/credentials';
import { flag, integer, number, parseJson, record, text } from '@/core/server/read';
import { Refused } from '@/core/server/replies';
import { NothingSent } from '@/core/server/wire';
import { onSignOut } from '@/core/session/auth_api';
import { wsManager } from '@/core/socket/socket';
import { webRtc } from '@/platform/web_rtc';
import type { IceCandidate, MediaStream, PeerConnection } from '@/platform/web_rtc/types';

import { Relays } from './relays';

export type CallState = 'idle' | 'calling' | 'ringing' | 'connecting' | 'connected' | 'ended';

export interface CallRecord {
  callId: string;
  /** The other party's account and sub-user. */
  peerId: number;
  peerSubId: number;
  peerName: string;
  /** This side calls. */
  isInitiator: boolean;
  withVideo: boolean;
  /** Milliseconds; from the first ring on. */
  startedAt: number;
  /** The offer that rings here. */
  remoteSdp?: string;
  /** Ways to the other party that came before it was known, in their order. */
  pendingCandidates: IceCandidate[];
}

type StateListener = (state: CallState, call: CallRecord | undefined) => void;
type UnansweredListener = (call: CallRecord) => void;
type StreamListener = (local: MediaStream | undefined, remote: MediaStream | undefined) => void;

const CALL_TIMEOUT_MS = 60_000;
/** Longer than the caller waits: only he knows that nobody has taken the call on another device either. */
const RINGS_AT_MOST = CALL_TIMEOUT_MS + 5000;
const TIMEOUT = 'timeout';
const ENDED_FOR = 300;

/** Voice and video calls between two users. The chat's lines carry the signals, the media go from phone to phone. */
export class WebRTCCallManager {
  private state: CallState = 'idle';
  private call: CallRecord | undefined;
  /** A call is being placed or answered. */
  private settingUp = false;
  private peer: PeerConnection | undefined;
  private hasRemote = false;
  private local: MediaStream | undefined;
  private remote: MediaStream | undefined;
  private isAudioMuted = false;
  private readonly relays = new Relays();
  private unanswered: ReturnType<typeof setTimeout> | undefined;
  private isInstalled = false;
  private readonly stateListeners = new Set<StateListener>();
  private readonly unansweredListeners = new Set<UnansweredListener>();
  private readonly streamListeners = new Set<StreamListener>();

  isAvailable = () => webRtc.isAvailable();

  /** Hears of calls from now on, for the whole run. */
  install() {
    if (this.isInstalled) return;
    this.isInstalled = true;
    wsManager.onRaw((verb, fields) => {
      if (verb === 'CHAT') this.onLine(fields);
    });
    // A call ends with its account. Once the server has ended the session, nobody would hear of it.
    onSignOut(() => this.leave());
    onAccountChange(() => this.leave());
  }

  onState(listener: StateListener) {
    this.stateListeners.add(listener);
    return () => void this.stateListeners.delete(listener);
  }

  /** Hears of each call that nobody has taken in time, on either side, before it ends. */
  onUnanswered(listener: UnansweredListener) {
    this.unansweredListeners.add(listener);
    return () => void this.unansweredListeners.delete(listener);
  }

  onStreams(listener: StreamListener) {
    this.streamListeners.add(listener);
    return () => void this.streamListeners.delete(listener);
  }

  /** Calls somebody; false when that is not possible, or another call is under way. */
  async startCall(peerId: number, peerSubId: number, peerName: string, withVideo = false): Promise<boolean> {
    if (!this.isAvailable() || this.isBusy) return false;
    this.install();
    return this.setUp('startCall', async () => {
      const call = {
        callId: `${Date.now()}-${Math.random().toString(36).slice(2, 8)}`,
        peerId,
        peerSubId,
        peerName,
        isInitiator: true,
        withVideo,
        startedAt: 0,
        pendingCandidates: [],
      };
      this.call = call;
      await this.still(call, this.relays.ask());
      call.startedAt = Date.now();
      const peer = await this.connect(call);
      // Receiving follows from sending: each side sends what the call has.
      const offer = await this.still(call, peer.createOffer());
      await this.still(call, peer.setLocalDescription(offer));
      // Nobody would hear it, and the user would wait for a minute.
      if (!wsManager.isSignedIn) throw new NothingSent();
      this.signal('OFFER', call, JSON.stringify({ type: 'offer', sdp: offer.sdp, withVideo }));
      this.setState('calling');
      this.unanswered = setTimeout(() => this.state === 'calling' && this.hangup(TIMEOUT), CALL_TIMEOUT_MS);
    });
  }

  async answerCall(): Promise<boolean> {
    const { call } = this;
    if (this.state !== 'ringing' || !call || this.settingUp) return false;
    clearTimeout(this.unanswered);
    return this.setUp('answerCall', async () => {
      await this.still(call, this.relays.ask());
      const peer = await this.connect(call);
      this.setState('connecting');
      await this.still(call, hear(peer, 'offer', call.remoteSdp ?? ''));
      const answer = await this.still(call, peer.createAnswer());
      await this.still(call, peer.setLocalDescription(answer));
      this.signal('ANSWER', call, JSON.stringify({ type: 'answer', sdp: answer.sdp }));
      this.takePending(call, peer);
    });
  }

  rejectCall() {
    if (this.state !== 'ringing' || !this.call) return;
    this.signal('REJECT', this.call);
    this.cleanup();
  }

  hangup(reason = 'user') {
    if (this.state === 'idle' || !this.call) return;
    this.signal('HANGUP', this.call, reason);
    if (reason === TIMEOUT) this.tellUnanswered();
    this.cleanup();
  }

  private leave() {
    // One that only rings here may have been taken on another device: a refusal doesn't end it.
    this.rejectCall();
    this.hangup();
    // One that was only being placed: nobody has heard of it.
    if (this.call) this.cleanup();
  }

  /** Gives whether the microphone is off now. */
  toggleAudio(): boolean {
    if (this.local) {
      this.isAudioMuted = !this.isAudioMuted;
      for (const track of this.local.getAudioTracks()) track.enabled = !this.isAudioMuted;
    }
    return this.isAudioMuted;
  }

  private get isBusy() {
    return this.settingUp || this.state !== 'idle';
  }

  /** A call that fails while it is set up ends, with everything that it had opened. */
  private async setUp(name: string, work: () => Promise<void>): Promise<boolean> {
    this.settingUp = true;
    try {
      await work();
      return true;
    } catch (error) {
      // One that somebody has ended meanwhile is clean already.
      if (this.call) {
        report(name, error);
        this.cleanup();
      }
      return false;
    } finally {
      this.settingUp = false;
    }
  }

  /** What comes for a call that has ended meanwhile is not for the next one. */
  private async still<T>(call: CallRecord, work: Promise<T>): Promise<T> {
    const result = await work;
    if (this.call !== call) throw new Error('The call has ended');
    return result;
  }

  private async connect(call: CallRecord): Promise<PeerConnection> {
    const stream = await webRtc.openMicrophone({ video: call.withVideo }).catch(() => {
      throw new Refused('The microphone or the camera is refused');
    });
    if (this.call !== call) {
      webRtc.closeMicrophone(stream);
      throw new Error('The call has ended');
    }
    this.local = stream;
    this.tellStreams();
    const peer = webRtc.createPeerConnection(this.relays.servers, {
      onTrack: (remote) => {
        this.remote = remote;
        this.tellStreams();
      },
      onIceCandidate: ({ candidate, sdpMid, sdpMLineIndex }) =>
        this.signal('ICE', call, JSON.stringify({ candidate, sdpMid, sdpMLineIndex })),
      onConnectionState: (state) => {
        if (state === 'connected') this.setState('connected');
        if (state === 'failed' || state === 'closed') this.cleanup();
      },
    });
    this.peer = peer;
    for (const track of stream.getTracks()) peer.addTrack(track, stream);
    return peer;
  }

  private takePending(call: CallRecord, peer: PeerConnection) {
    this.hasRemote = true;
    for (const candidate of call.pendingCandidates.splice(0)) peer.addIceCandidate(candidate).catch(() => undefined);
  }

  private onLine(fields: readonly string[]) {
    const rest = (from: number) => record(parseJson(fields.slice(from).join('|')));
    const [, verb] = fields;
    if (verb === 'OFFER') this.takeOffer(fields, rest(6));
    if (verb === 'TURN_CREDENTIALS') this.relays.take(rest(2).iceServers);
    if (!this.isOfCall(fields)) return;
    // The other party can have answered while another of its windows still rings.
    const isTaken = this.state === 'connecting' || this.state === 'connected';
    if (verb === 'HANGUP' && fields.at(-1) === TIMEOUT && this.state === 'ringing') this.tellUnanswered();
    if (verb === 'HANGUP' || (verb === 'REJECT' && !isTaken)) this.cleanup();
    if (verb === 'ANSWER') void this.takeAnswer(text(rest(5).sdp));
    if (verb === 'ICE') this.takeCandidate(rest(5));
    if (verb === 'RINGING' && this.state === 'calling') this.setState('calling');
  }

  /** Only the two parties know a call's id. Anybody can write a line without one: it must come from the other party. */
  private isOfCall(fields: readonly string[]) {
    if (!this.call) return false;
    const { callId, peerId, peerSubId } = this.call;
    const [userid, subuserid, id] = fields.slice(2, 5);
    if (callId && fields.slice(2, 5).includes(callId)) return true;
    // Without a writer it is the server's own.
    return !id && (!userid || (integer(userid) === peerId && integer(subuserid) === peerSubId));
  }

  private takeOffer(fields: readonly string[], payload: ReturnType<typeof record>) {
    if (!this.isAvailable()) return;
    const [, , userid, subuserid, peerName = '', callId = ''] = fields;
    const caller = { callId, peerId: integer(userid), peerSubId: integer(subuserid) };
    if (this.isBusy) return this.signal('BUSY', caller);
    this.call = {
      ...caller,
      peerName,
      isInitiator: false,
      withVideo: flag(payload.withVideo),
      startedAt: Date.now(),
      remoteSdp: text(payload.sdp),
      pendingCandidates: [],
    };
    this.setState('ringing');
    this.signal('RINGING', caller);
    // The caller's own end can be lost, and the phone would ring for ever.
    this.unanswered = setTimeout(() => this.state === 'ringing' && !this.settingUp && this.cleanup(), RINGS_AT_MOST);
  }

  private async takeAnswer(sdp: string) {
    const { call, peer } = this;
    if (this.state !== 'calling' || !call || !peer) return;
    try {
      await this.still(call, hear(peer, 'answer', sdp));
    } catch (error) {
      if (this.call === call) report('takeAnswer', error);
      return;
    }
    this.takePending(call, peer);
    if (this.state === 'calling') this.setState('connecting');
  }

  private takeCandidate({ candidate, sdpMid, sdpMLineIndex }: ReturnType<typeof record>) {
    if (!candidate || !this.call) return;
    const found = {
      candidate: text(candidate),
      sdpMid: text(sdpMid, null),
      sdpMLineIndex: number(sdpMLineIndex, null),
    };
    if (this.hasRemote) this.peer?.addIceCandidate(found).catch(() => undefined);
    else this.call.pendingCandidates.push(found);
  }

  /** Ends the call here, and gives the microphone and the camera back. */
  private cleanup() {
    clearTimeout(this.unanswered);
    const { peer, local } = this;
    this.peer = this.local = this.remote = this.call = undefined;
    this.hasRemote = this.isAudioMuted = false;
    try {
      peer?.close();
    } catch {
      // It was closed already.
    }
    if (local) webRtc.closeMicrophone(local);
    this.tellStreams();
    this.setState('ended');
    setTimeout(() => this.state === 'ended' && this.setState('idle'), ENDED_FOR);
  }

  private signal(
    verb: string,
    { peerId, peerSubId, callId }: Pick<CallRecord, 'peerId' | 'peerSubId' | 'callId'>,
    payload = '',
  ) {
    wsManager.send(['CHAT', `CALL_${verb}`, peerId, peerSubId, callId, payload].join('|'));
  }

  private setState(state: CallState) {
    this.state = state;
    for (const listener of [...this.stateListeners]) listener(state, this.call);
  }

  private tellUnanswered() {
    if (this.call) for (const listener of [...this.unansweredListeners]) listener(this.call);
  }

  private tellStreams() {
    for (const listener of [...this.streamListeners]) listener(this.local, this.remote);
  }
}

/** What doesn't make sense is the other party's mistake, and the failure would quote it. */
const hear = (peer: PeerConnection, type: 'offer' | 'answer', sdp: string) =>
  peer.setRemoteDescription({ type, sdp }).catch(() => {
    throw new Refused('The other party cannot be understood');
  });

export const callManager = new WebRTCCallManager();
