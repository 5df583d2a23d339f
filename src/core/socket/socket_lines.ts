import { Listeners } from '../state/listeners';
import { msSince } from '../time/since';
import {
  extractMsgId,
  readAlarm,
  readChat,
  readMediaFile,
  readPosition,
  readRide,
  readStreamReady,
  readTask,
  readXUpdate,
  type AlarmEvent,
  type ChatSocketEvent,
  type MediaFileEvent,
  type PositionEvent,
  type RideEvent,
  type StreamReadyEvent,
  type TaskEvent,
  type XUpdateEvent,
} from './socket_events';

const SEEN_TTL_MS = 120_000;
const SEEN_MAX = 500;

/** Hands each line of the realtime socket, as a typed event, to the listeners of its verb. */
export class SocketLines {
  private readonly position = new Listeners<[PositionEvent]>('Position');
  private readonly tracking = new Listeners<[PositionEvent]>('Tracking');
  private readonly alarm = new Listeners<[AlarmEvent]>('Alarm');
  private readonly task = new Listeners<[TaskEvent]>('Task');
  private readonly video = new Listeners<[MediaFileEvent]>('Video');
  private readonly picture = new Listeners<[MediaFileEvent]>('Picture');
  private readonly xUpdate = new Listeners<[XUpdateEvent]>('Update');
  private readonly streamReady = new Listeners<[StreamReadyEvent]>('Stream');
  private readonly ride = new Listeners<[RideEvent]>('Ride');
  private readonly chat = new Listeners<[ChatSocketEvent]>('Chat');
  private readonly logout = new Listeners<[]>('Logout');
  private readonly raw = new Listeners<[verb: string, fields: string[], line: string]>('Raw');
  protected readonly signIn = new Listeners<[]>('Sign-in');

  /** Message id to the time it was accepted, oldest entry first. */
  private readonly seenMsgIds = new Map<string, number>();

  /** Each takes a listener and returns the function that removes it. */
  readonly onPosition = this.position.add;
  readonly onTracking = this.tracking.add;
  readonly onAlarm = this.alarm.add;
  readonly onTask = this.task.add;
  readonly onVideo = this.video.add;
  readonly onPicture = this.picture.add;
  readonly onXUpdate = this.xUpdate.add;
  readonly onStreamReady = this.streamReady.add;
  readonly onRide = this.ride.add;
  readonly onChat = this.chat.add;
  readonly onLogout = this.logout.add;
  /** Sees every line first, those of unknown verbs and those that cannot be read included. */
  readonly onRaw = this.raw.add;
  /** The server has let the socket in, or it is gone. */
  readonly onSignIn = this.signIn.add;

  dispatch(verb: string, fields: string[], line: string) {
    this.raw.tell(verb, fields, line);
    switch (verb) {
      case 'POSITION':
      case 'TRACKING': {
        const event = readPosition(fields);
        if (event) (verb === 'POSITION' ? this.position : this.tracking).tell(event);
        break;
      }
      case 'ALARM':
        this.alarm.tell(readAlarm(fields));
        break;
      case 'TASK':
        this.task.tell(readTask(fields));
        break;
      case 'VIDEO':
        this.video.tell(readMediaFile(fields));
        break;
      case 'PICTURE':
        this.picture.tell(readMediaFile(fields));
        break;
      case 'XUPDATE':
        this.xUpdate.tell(readXUpdate(fields));
        break;
      case 'STREAM_READY':
        this.streamReady.tell(readStreamReady(fields));
        break;
      case 'CHAT':
        this.chat.tell(readChat(fields));
        break;
      case 'RIDE': {
        const id = extractMsgId(fields);
        if (id !== undefined && this.isDuplicateMsgId(id)) break;
        const event = readRide(fields);
        if (event.type === 'CHAT') this.showRideMessage(event.rideId, fields[5] ?? '', fields[6] ?? '');
        this.ride.tell(event);
        break;
      }
      case 'LOGOUT':
        this.logout.tell();
        break;
    }
  }

  protected showRideMessage(_rideId: number, _title: string, _body: string) {}

  protected removeListeners() {
    const sets = [this.position, this.tracking, this.alarm, this.task, this.video, this.picture, this.xUpdate];
    for (const set of [...sets, this.streamReady, this.ride, this.chat, this.logout, this.raw, this.signIn])
      set.clear();
  }

  private isDuplicateMsgId(id: string) {
    const now = Date.now();
    if (this.seenMsgIds.size > SEEN_MAX) {
      for (const [seen, time] of this.seenMsgIds) {
        if (msSince(time) > SEEN_TTL_MS) this.seenMsgIds.delete(seen);
        if (this.seenMsgIds.size <= SEEN_MAX * 0.8) break;
      }
    }
    const seenAt = this.seenMsgIds.get(id) ?? -Infinity;
    if (msSince(seenAt) < SEEN_TTL_MS) return true;
    this.seenMsgIds.set(id, now);
    return false;
  }
}
