import { onSignOut } from '@/core/session/auth_api';
import { wsManager } from '@/core/socket/socket';
import type { StreamReadyEvent } from '@/core/socket/socket_events';
import { createStore } from '@/core/state/store';
import { playCameraHistory } from '@/fleet/api/cameras';
import { appState } from '@/platform/app_state';

import { invalidateRegistry, isSameStream, resolveStreamFromRegistry } from '../api/relay';
import { cameraUnit } from '../frame/camera_unit';
import { fileListFrom, placeOf, type FileList, type Recordings } from './recordings';
import { announcedAddress, keepAsking, watchRegistry, type EndSearch, type Seeker } from './stream_search';

export interface Playback {
  state: 'idle' | 'starting' | 'loading' | 'playing' | 'error' | 'offline';
  /** Of the FLV stream. */
  address?: string;
  hasAudio: boolean;
  /** When the recording that plays now started. */
  playingTime?: string;
  /** Its place in the list; -1 before the first. */
  currentIndex: number;
  /** A text for `t`, in the states "error" and "offline". */
  error?: string;
}

interface Unit {
  imei: string;
  channelCount: number;
}

/** One request to play, with all that follows from it. */
interface Run {
  list: FileList;
  minutesPlayed: number;
  isAnnounced: boolean;
}

const PROBE_AFTER = 600;
const MINUTE = 60_000;
const NO_STREAM = 'Stream not available. Camera may be offline or busy.';

export const isActive = ({ state }: Playback) => state === 'starting' || state === 'loading' || state === 'playing';

/** A late reply to a screen that has closed must not stop what its successor plays. */
const opened = new Set<PlaybackController>();

/** Has a vehicle's unit stream its recordings, finds that stream on the relay and follows it. */
export class PlaybackController {
  readonly playback = createStore<Playback>({ state: 'idle', hasAudio: false, currentIndex: -1 });
  /** A store of its own: a finger on the timeline changes it many times a second. */
  readonly selectedTime = createStore<string | undefined>(undefined);

  private unit: Unit = { imei: '', channelCount: 1 };
  private recordings: Recordings = { channel: 1, day: '', fileType: 'mp4', files: [], entries: [] };
  private server = '';
  private run: Run | undefined;
  private endSearch: EndSearch | undefined;
  private probe: ReturnType<typeof setTimeout> | undefined;
  private ticker: ReturnType<typeof setInterval> | undefined;

  constructor(private readonly vindex: number) {}

  /** Gives what closes it. */
  open() {
    opened.add(this);
    const stops = [
      wsManager.onStreamReady((notice) => this.takeNotice(notice)),
      onSignOut(() => this.leave()),
      // Not by way of a drawing or a timer: a phone runs no timers in the background.
      appState.subscribe((state) => state !== 'active' && this.leave()),
    ];
    return () => {
      opened.delete(this);
      stops.forEach((stop) => stop());
      this.stopPlayback();
    };
  }

  setUnit(unit: Unit) {
    this.unit = unit;
  }

  setRecordings(recordings: Recordings) {
    const before = this.recordings;
    this.recordings = recordings;
    if (recordings.channel !== before.channel || recordings.day !== before.day) return this.leave();
    // A unit overwrites its oldest recordings, so a list that was read again may have moved up.
    if (recordings.files !== before.files) this.follow();
  }

  playFromTime(time: string, index: number) {
    this.selectedTime.set(time);
    this.change({ currentIndex: index });
    this.stopPlayback();
    const list = fileListFrom(this.recordings, time);
    if (!list) return;
    this.run = { list, minutesPlayed: 0, isAnnounced: false };
    this.change({ state: 'starting' });
    this.follow();
    void this.start(this.run);
  }

  playSelected() {
    const time = this.selectedTime.get();
    if (time !== undefined) this.playAt(this.recordings.files.indexOf(time));
  }

  playNext() {
    this.playAt(this.playback.get().currentIndex + 1);
  }

  playPrev() {
    this.playAt(this.playback.get().currentIndex - 1);
  }

  stopPlayback() {
    this.run = undefined;
    this.end('idle');
    this.change({ hasAudio: false, playingTime: undefined });
    this.stopUnit();
  }

  /** Nobody watches any more, and the unit's SIM card pays for every second. */
  leave() {
    if (this.run) this.stopPlayback();
  }

  playerLoaded() {
    if (this.playback.get().state !== 'loading') return;
    const run = this.run!;
    this.cleanupTimers();
    this.change({ state: 'playing' });
    this.ticker = setInterval(() => {
      run.minutesPlayed += 1;
      this.follow();
    }, MINUTE);
  }

  /** A search goes on, and may still open the player again. */
  playerFailed() {
    if (!isActive(this.playback.get())) return;
    clearInterval(this.ticker);
    this.change({ state: 'error', error: 'Playback error' });
  }

  /** The stream broke off, or has played all that was asked for: the player can't tell which. */
  surPerteRelecture() {
    const { run } = this;
    const playback = this.playback.get();
    if (!run || !isActive(playback)) return;
    const isSeen = run.minutesPlayed === 0 || run.minutesPlayed >= run.list.times.length;
    if (this.isPlaying()) this.playAt(playback.currentIndex + (isSeen ? 1 : 0));
    else if (this.endSearch) this.change({ state: 'starting', address: undefined });
    else this.fail(NO_STREAM);
  }

  /** A unit plays one recording a minute, and what the user asks for is meant for the one that shows. */
  private follow() {
    if (!this.run) return;
    const { list, minutesPlayed } = this.run;
    const time = list.times[Math.min(minutesPlayed, list.times.length - 1)]!;
    this.change({ playingTime: time, currentIndex: placeOf(this.recordings, time) });
  }

  private playAt(index: number) {
    const time = this.recordings.files[index];
    if (time !== undefined) this.playFromTime(time, index);
  }

  private async start(run: Run) {
    const { channelCount } = this.unit;
    const ask = () =>
      // It may have reached the unit after the stop did.
      playCameraHistory(this.vindex, run.list.text, channelCount, () => this.run === run).finally(
        () => this.isUnwatched() && this.stopUnit(),
      );
    const reply = await ask().catch(() => undefined);
    if (this.run !== run) return;
    this.server = reply?.server || this.server;
    // The socket was quicker than the reply, and what it said holds.
    if (run.isAnnounced) return;
    if (!reply) return this.end('error', 'Connection error');
    const seeker: Seeker = {
      channel: this.recordings.channel,
      imei: () => this.unit.imei,
      found: (address, hasAudio) => {
        if (run.list.isWindow) this.stopSearching();
        this.showStream(address, hasAudio);
      },
      offline: () => this.end('offline', 'Camera does not respond.'),
      giveUp: () => this.fail(NO_STREAM),
    };
    if (reply.status === 'OFFLINE') return seeker.offline();
    invalidateRegistry();
    this.endSearch = run.list.isWindow ? watchRegistry(seeker) : keepAsking(seeker, this.server, ask);
  }

  private takeNotice(notice: StreamReadyEvent) {
    if (!this.run || notice.mode !== 'PLAYBACK' || !notice.imei || notice.imei !== this.unit.imei) return;
    this.run.isAnnounced = true;
    this.stopSearching();
    this.stopProbe();
    // A list from before the stream began would say that it has no sound.
    invalidateRegistry();
    this.showStream(announcedAddress(notice, this.server));
  }

  /** The player starts anew for another address and for sound, so neither changes without need. */
  private showStream(address: string, hasAudio = false) {
    const held = this.playback.get().address;
    if (held === undefined || !isSameStream(held, address)) this.change({ address });
    if (this.isPlaying()) return;
    this.change({ state: 'loading', error: undefined, ...(hasAudio && { hasAudio }) });
    if (!hasAudio) this.probeAudio();
  }

  private probeAudio() {
    if (this.probe !== undefined) return;
    const probe = setTimeout(async () => {
      const stream = await resolveStreamFromRegistry(this.unit.imei, this.recordings.channel);
      if (this.probe !== probe) return;
      this.probe = undefined;
      if (stream?.audioCodec) this.change({ hasAudio: true });
    }, PROBE_AFTER);
    this.probe = probe;
  }

  private fail(error: string) {
    this.end('error', error);
    this.stopUnit();
  }

  private end(state: Playback['state'], error?: string) {
    this.cleanupTimers();
    this.change({ state, error, address: undefined });
  }

  private isUnwatched() {
    return ![...opened].some((one) => one.vindex === this.vindex && (one.endSearch || isActive(one.playback.get())));
  }

  private stopUnit() {
    cameraUnit(this.vindex).stopRecording(() => this.isUnwatched());
  }

  private cleanupTimers() {
    this.stopSearching();
    this.stopProbe();
    clearInterval(this.ticker);
  }

  private stopSearching() {
    this.endSearch?.();
    this.endSearch = undefined;
  }

  private stopProbe() {
    clearTimeout(this.probe);
    this.probe = undefined;
  }

  private isPlaying() {
    return this.playback.get().state === 'playing';
  }

  private change(part: Partial<Playback>) {
    this.playback.set({ ...this.playback.get(), ...part });
  }
}
