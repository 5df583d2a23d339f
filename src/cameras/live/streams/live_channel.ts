/*
 * Takes one camera channel from a request to a playable address and writes every step into the
 * `stream` store. A start looks in the registry first, then sends a command, then looks again each
 * second until an address, a refusal or the time limit ends the wait; a notice from the server can
 * bring the address in between. Delays and unfinished calls belong to errands, which a new start
 * or `clear` ends, so code that goes on after an await has to check its errand before it touches
 * the store.
 */
import type { TextKey } from '@/core/i18n';
import { failureText } from '@/core/server/replies';
import { createStore } from '@/core/state/store';
import type { StreamReply } from '@/fleet/api/cameras';

import { invalidateRegistry, isSameStream, resolveStreamFromRegistry, type ResolvedStream } from '../../api/relay';
import type { CameraUnit } from '../../frame/camera_unit';
import { isTaken } from '../../frame/unit_status';
import { buildPlayUrls, hasPlayer, IDLE, isActive, type ChannelStream, type PlayUrls } from './channel_stream';
import { Errand } from './errand';

const POLL_EVERY = 1000;
/**
 * Counted, like GIVE_UP_AFTER, from the moment polling begins, so the time the first command took
 * to be answered is not included.
 */
const RESEND_AFTER = 15_000;
const GIVE_UP_AFTER = 60_000;
const PROBE_AFTER = 600;
const RESTARTS = 3;
const RESTART_AFTER = 1500;
const NOT_RESPONDING = 'Camera not responding';

/** What a channel needs to know of its screen. */
export interface ChannelHost {
  readonly unit: CameraUnit;
  readonly imei: { get(): string; set(imei: string): void };
  /** One command starts all the unit's cameras. */
  startsTogether(): boolean;
  isShownAlone(channel: number): boolean;
}

/** One channel's way from a wish to a picture, and back to it when the stream is lost. */
export class LiveChannel {
  readonly stream = createStore(IDLE);
  /**
   * Only a fresh start or a loaded picture sets this back. An automatic restart goes through
   * `seek` directly, so that losses in a row add up.
   */
  private losses = 0;
  /** The start under way. Whatever it waits for counts no more once it is over. */
  private run = new Errand();
  private poll = new Errand();
  private probe = new Errand();

  constructor(
    readonly number: number,
    private readonly host: ChannelHost,
  ) {}

  start() {
    this.losses = 0;
    void this.seek();
  }

  clear() {
    // The errands end first, so a reply that is still out finds its run over and can't overwrite
    // the idle state.
    this.endRun();
    this.stream.set(IDLE);
  }

  /** The server has announced the stream. */
  announced(notice: { server: string; flvUrl: string }) {
    if (isActive(this.stream.get())) this.onStreamFound(this.addresses(notice));
  }

  readonly onChannelLoad = () => {
    // A load event may arrive after the player was taken away, and must not turn a waiting or
    // cleared channel to "playing".
    if (!hasPlayer(this.stream.get())) return;
    this.losses = 0;
    this.change({ status: 'playing', message: undefined, isStill: false });
  };

  readonly onChannelStill = (isStill: boolean) => this.change({ isStill });

  /** Another player has shown the stream, and this one doesn't find it: it has ended while nobody looked. */
  readonly onChannelRetry = () => this.stream.get().status === 'playing' && this.onChannelStreamLost();

  /** A new player would look for a stream that has ended, instead of having it started again. */
  renewStill() {
    const { status, isStill } = this.stream.get();
    if (status === 'playing' && isStill) this.onChannelStreamLost();
  }

  readonly onChannelError = () => {
    // The address stays in the store here, whereas `fail` empties it.
    if (hasPlayer(this.stream.get())) this.change({ status: 'error', error: 'Playback error', message: undefined });
  };

  readonly onChannelStreamLost = () => {
    if (!hasPlayer(this.stream.get())) return;
    const run = this.newRun();
    this.losses += 1;
    // Losses 1 to 3 show "1/3" to "3/3" and lead to a restart; the fourth in a row ends in an
    // error.
    if (this.losses > RESTARTS) return this.fail('error', 'Stream unavailable');
    this.wait('Reconnecting...', `${this.losses}/${RESTARTS}`);
    invalidateRegistry();
    // A notice may have brought the picture during the delay, and a new search would throw it
    // away.
    run.after(RESTART_AFTER, () => this.isWaiting() && void this.seek());
  };

  private async seek() {
    const run = this.newRun();
    const { unit } = this.host;
    const wanted = () => !run.isOver && unit.isOurs();
    // A notice can bring the picture at any step.
    const isNeeded = () => wanted() && this.isWaiting();
    // Set before the first await: a screen that is left during the search sends its delayed or
    // immediate stop only if this is true.
    unit.mayStream = true;
    this.wait('Searching stream...');
    await unit.stopped();
    if (!isNeeded()) return;
    const running = await this.lookUp();
    // Being wanted is enough here. Even if a notice came first, the registry entry can still add
    // the sound codec and the aspect ratio.
    if (!wanted()) return;
    if (running) return this.onStreamFound(running, running);
    if (!isNeeded()) return;
    this.wait('Command sent to camera...');
    try {
      await (this.host.startsTogether() ? this.askForAll(wanted) : this.askForOne(wanted));
    } catch (failure) {
      if (isNeeded()) this.fail('error', failureText(failure, 'Error'));
    }
  }

  private async askForOne(wanted: () => boolean) {
    // Also serves as the later resend, which is why it handles a taken reply itself instead of
    // leaving that to the code below.
    const ask = async () => {
      const reply = this.heard(await this.host.unit.start(wanted, this.number));
      if (wanted() && isTaken(reply.status)) this.onStreamFound(this.addresses(reply));
      return reply;
    };
    const reply = await ask();
    if (!wanted() || isTaken(reply.status)) return;
    if (reply.status !== 'STARTING') return this.refused();
    if (reply.flvUrl || reply.hlsUrl) this.onStreamFound(this.addresses(reply));
    // Must come after `onStreamFound`, which ends the current poll. Polling goes on behind an
    // address that is already shown, until the registry lists the stream.
    this.pollRegistry(ask);
  }

  private async askForAll(wanted: () => boolean) {
    const ask = async (force: boolean) => {
      const reply = await this.host.unit.startMultiCameraUnit(wanted, force);
      // No reply counts as a taken command, so the channel goes on to poll. The address is never
      // read from the reply here, so even "ONLINE" leads to polling.
      return reply ? this.heard(reply).status : 'ONLINE';
    };
    const status = await ask(false);
    if (!wanted()) return;
    if (isTaken(status) || status === 'STARTING') this.pollRegistry(() => ask(true));
    else this.refused();
  }

  private pollRegistry(resend: () => Promise<unknown>) {
    this.poll.end();
    const poll = (this.poll = new Errand());
    const began = Date.now();
    // Not by ticks, of which a slow phone has fewer.
    const waited = () => Date.now() - began;
    let isResent = false;
    const tick = async () => {
      if (waited() >= GIVE_UP_AFTER) {
        poll.end();
        if (this.isWaiting()) this.fail('error', NOT_RESPONDING);
        return;
      }
      // The next tick is set before the lookup, so a slow registry doesn't stretch the interval or
      // put off the time limit.
      poll.after(POLL_EVERY, () => void tick());
      if (this.isWaiting()) this.wait('Waiting for camera...', String(Math.round(waited() / 1000)));
      const found = await this.lookUp();
      if (poll.isOver || !this.host.unit.isOurs()) return;
      if (found) return this.onStreamFound(found, found);
      if (isResent || waited() < RESEND_AFTER) return;
      // Set before the request goes out, since further ticks run while it is unanswered. If it
      // fails, polling simply continues to the time limit.
      isResent = true;
      resend().catch(() => undefined);
    };
    poll.after(POLL_EVERY, () => void tick());
  }

  private onStreamFound(urls: PlayUrls, listed?: ResolvedStream) {
    this.poll.end();
    const before = this.stream.get();
    const isShown = hasPlayer(before) && isSameStream(before.flvUrl, urls.flv);
    // A picture that plays is left untouched, so a repeated notice doesn't even write to the
    // store.
    if (isShown && before.status === 'playing') return;
    this.change({
      status: 'loading',
      // Another spelling of its address would make the player begin anew.
      ...(!isShown && { flvUrl: urls.flv, server: urls.server }),
      error: '',
      message: { text: 'Stream ready, connecting...' },
      audioCodec: listed?.audioCodec ?? before.audioCodec,
      dar: listed?.dar ?? before.dar,
    });
    // Without a codec from the registry, one later look tries to learn it. A newer find replaces
    // the probe of an older one.
    if (listed?.audioCodec) return;
    this.probe.end();
    const probe = (this.probe = new Errand());
    probe.after(PROBE_AFTER, () => void this.probeAudio(probe));
  }

  /** The relay learns of a stream's sound a moment after its picture. */
  private async probeAudio(probe: Errand) {
    const { status, flvUrl } = this.stream.get();
    if (status !== 'loading' || !this.host.isShownAlone(this.number)) return;
    invalidateRegistry();
    const listed = await this.lookUp();
    const now = this.stream.get();
    // The answer counts only for the same address while it still loads; by then the channel may
    // have been cleared, restarted or begun to play.
    if (probe.isOver || !listed || now.status !== 'loading' || now.flvUrl !== flvUrl) return;
    this.change({ audioCodec: listed.audioCodec, dar: listed.dar ?? now.dar });
  }

  private heard(reply: StreamReply) {
    if (reply.imei) this.host.imei.set(reply.imei);
    return reply;
  }

  private refused() {
    if (this.isWaiting()) this.fail('offline', NOT_RESPONDING);
  }

  private wait(text: TextKey, count?: string) {
    // Emptying the address takes the lost or outdated stream out of the state while a new one is
    // sought.
    this.change({ status: 'starting', flvUrl: '', server: '', error: '', message: { text, count } });
  }

  private fail(status: 'error' | 'offline', error: string) {
    this.change({ status, flvUrl: '', server: '', error, message: undefined });
  }

  private newRun() {
    this.endRun();
    return (this.run = new Errand());
  }

  private endRun() {
    // An ended errand accepts no further delays, so nothing can be scheduled on these until a new
    // one takes its place.
    for (const errand of [this.run, this.poll, this.probe]) errand.end();
  }

  private isWaiting = () => this.stream.get().status === 'starting';
  private lookUp = () => resolveStreamFromRegistry(this.host.imei.get(), this.number);
  private addresses = (told: { server: string; flvUrl: string }) =>
    buildPlayUrls(told, this.number, this.host.imei.get());
  private change = (fields: Partial<ChannelStream>) => this.stream.set({ ...this.stream.get(), ...fields });
}
