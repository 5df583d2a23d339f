import { onSignOut } from '@/core/session/auth_api';
import { wsManager } from '@/core/socket/socket';
import type { StreamReadyEvent } from '@/core/socket/socket_events';
import { createStore } from '@/core/state/store';
import { appState } from '@/platform/app_state';

import { cameraUnit, type CameraUnit } from '../../frame/camera_unit';
import type { CameraChannels } from '../../frame/channels';
import { isActive } from './channel_stream';
import { Errand } from './errand';
import { LiveChannel, type ChannelHost } from './live_channel';

const GRID_SIZE = 4;
/** Between the starts of a full grid. */
const STAGGER = 700;
/** Who comes back from another screen within this time finds the streams still running. */
const STOP_AFTER = 10_000;
/** For the unit to finish with a stop. */
const RESUME_AFTER = 800;

export const gridOf = (cables: readonly number[]) => cables.slice(0, GRID_SIZE);

export interface LiveView {
  selected: number;
  layout: 'single' | 'grid';
  /** The user has switched the streams off. */
  isOff: boolean;
}

/** Where the live screen stands. "playback": below that of the unit's recordings, which needs the unit for itself. */
export type ScreenPlace = 'front' | 'covered' | 'playback';

/** Which channels of one live screen run, and when. Each channel has a store of its own, so that it is drawn alone. */
export class LiveStreams implements ChannelHost {
  readonly view = createStore<LiveView>({ selected: 1, layout: 'single', isOff: false });
  readonly imei = createStore('');
  readonly unit: CameraUnit;

  private readonly channels = new Map<number, LiveChannel>();
  private described: CameraChannels = { cables: [1], total: 0, isJtt: null, imei: '', ready: false };
  private place: ScreenPlace = 'covered';
  private isOpen = false;
  private inBackground = false;
  private isWatched = false;
  private hasStarted = false;
  /** Channels that were active at the last pause. */
  private resumeList: number[] = [];
  /** Channels whose turn to start has not come. */
  private readonly queued = new Set<number>();
  private delays = new Errand();
  private pendingStop: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly vindex: number) {
    this.unit = cameraUnit(vindex);
  }

  /** Gives the function that closes it. */
  open() {
    this.isOpen = true;
    this.inBackground = appState.current() === 'background';
    this.unit.stopRecording(() => this.isOpen && this.place !== 'playback');
    const close = () => {
      if (!this.isOpen) return;
      this.isOpen = false;
      subscriptions.forEach((end) => end());
      this.pauseStreams();
      this.cancelStop();
      this.unit.playbackSince = undefined;
      this.unit.stop();
    };
    const subscriptions = [
      wsManager.onStreamReady((notice) => this.takeNotice(notice)),
      // The screen closes only when the session has gone, without which no stop is taken.
      onSignOut(close),
      appState.subscribe((state) => {
        if (state !== 'inactive') this.inBackground = state === 'background';
        this.follow();
      }),
    ];
    this.follow();
    return close;
  }

  describe(described: CameraChannels) {
    const { cables, total, imei, ready } = (this.described = described);
    this.unit.channels = total || cables.length;
    if (!this.imei.get()) this.imei.set(imei);
    if (!cables.includes(this.view.get().selected)) this.show({ selected: cables[0] ?? 1 });
    if (ready && this.isWatched && !this.hasStarted) this.resumeStreams();
  }

  setPlace(place: ScreenPlace) {
    if (place === this.place) return;
    this.place = place;
    this.follow();
  }

  channel(number: number) {
    const channel = this.channels.get(number) ?? new LiveChannel(number, this);
    this.channels.set(number, channel);
    return channel;
  }

  /** Shows a channel alone without starting it, unless its picture stands still. */
  select(selected = this.view.get().selected) {
    this.show({ selected, layout: 'single' });
    this.channel(selected).renewStill();
  }

  startChannel(number: number) {
    this.queued.delete(number);
    if (!this.isWatched || this.isActive(number)) return;
    this.show({ isOff: false });
    this.unit.watchers.add(this);
    this.channel(number).start();
  }

  switchChannel(number: number) {
    this.select(number);
    this.startChannel(number);
  }

  startGrid() {
    this.show({ layout: 'grid' });
    const grid = gridOf(this.described.cables);
    const waiting = grid.filter((number) => !this.isActive(number));
    this.startChannels(waiting, grid.length, () => this.view.get().layout === 'grid');
  }

  toggleStreams() {
    const { isOff, selected } = this.view.get();
    if (isOff) return this.startChannel(selected);
    this.show({ isOff: true });
    this.resumeList = [];
    this.halt();
    this.unit.stop();
  }

  startsTogether = () => this.described.isJtt === false && this.described.cables.length > 1;
  isShownAlone = (number: number) => this.view.get().layout === 'single' && this.view.get().selected === number;

  private follow() {
    if (!this.isOpen) return;
    const isLent = this.place === 'playback' && !this.inBackground;
    this.unit.playbackSince = isLent ? (this.unit.playbackSince ?? Date.now()) : undefined;
    if (this.place === 'front' && !this.inBackground) {
      if (!this.isWatched) this.resumeStreams();
      return;
    }
    this.pauseStreams();
    // Android runs no timer in the background: a stop that waited would never go.
    if (this.inBackground || isLent) this.stopAllStreams();
    else if (this.unit.mayStream) this.pendingStop ??= setTimeout(() => this.stopAllStreams(), STOP_AFTER);
  }

  private pauseStreams() {
    if (!this.isWatched) return;
    this.isWatched = false;
    const active = this.described.cables.filter((number) => this.isActive(number) || this.queued.has(number));
    if (active.length) this.resumeList = active;
    this.halt();
  }

  private resumeStreams() {
    this.isWatched = true;
    const { cables, ready } = this.described;
    const isFirst = !this.hasStarted;
    this.hasStarted ||= ready;
    if (this.view.get().isOff) return;
    this.cancelStop();
    this.unit.watchers.add(this);
    if (!ready) return;
    let list = isFirst ? [] : this.resumeList.filter((number) => cables.includes(number));
    if (!list.length) {
      list = gridOf(cables);
      this.show({ selected: list[0] ?? 1, layout: list.length > 1 ? 'grid' : 'single' });
    }
    const start = () => this.startChannels(list, list.length);
    if (!isFirst && this.unit.mayStream) return start();
    list.forEach((number) => this.queued.add(number));
    this.delays.after(RESUME_AFTER, start);
  }

  private startChannels(list: readonly number[], together: number, isStillWanted = () => true) {
    list.forEach((number, position) => {
      if (!position || together < GRID_SIZE) return this.startChannel(number);
      this.queued.add(number);
      this.delays.after(position * STAGGER, () => {
        if (isStillWanted()) this.startChannel(number);
        else this.queued.delete(number);
      });
    });
  }

  /** Ends every start under way and every delay, and takes the players away. */
  private halt() {
    this.delays.end();
    this.delays = new Errand();
    this.queued.clear();
    this.channels.forEach((channel) => channel.clear());
    this.unit.watchers.delete(this);
  }

  private stopAllStreams() {
    this.cancelStop();
    if (this.unit.mayStream) this.unit.stop();
  }

  private cancelStop() {
    clearTimeout(this.pendingStop);
    this.pendingStop = undefined;
  }

  private takeNotice(notice: StreamReadyEvent) {
    const isMine = notice.mode === 'LIVE' && notice.imei !== '' && notice.imei === this.imei.get();
    if (isMine) this.channels.get(notice.channel)?.announced(notice);
  }

  private isActive = (number: number) => isActive(this.channel(number).stream.get());

  private show(fields: Partial<LiveView>) {
    const before = this.view.get();
    const next = { ...before, ...fields };
    if (next.selected !== before.selected || next.layout !== before.layout || next.isOff !== before.isOff) {
      this.view.set(next);
    }
  }
}
