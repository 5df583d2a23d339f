import { Alert } from '@/core/dialogs/alerts';
import type { Translate } from '@/core/i18n';
import { networkStatus } from '@/core/server/network_status';
import { wsManager } from '@/core/socket/socket';
import type { PositionEvent } from '@/core/socket/socket_events';
import { whileCurrent } from '@/core/state/current';
import { createStore } from '@/core/state/store';
import { getGeozones, type Geozone } from '@/fleet/api/geozones';
import { readNews } from '@/fleet/api/vehicle_record';
import type { VehicleRecord } from '@/fleet/api/vehicles';
import { placeAt } from '@/fleet/shared/place';
import { TrailKeeper, type Trail } from '@/fleet/shared/trail';
import { KeepAwake } from '@/platform/keep_awake';
import type { Coordinate } from '@/platform/map/types';
import { sounds } from '@/platform/sounds';

import { downloadAllOfflineData, getOfflineDataSize, getOfflineZones, isZonesStale } from '../geo/offline_zones';
import { UNKNOWN_ACCURACY } from '../gps/drive_gps';
import { AccelerometerModule } from '../motion/accelerometer';
import { roadQuality } from '../road/road_quality';
import { driveScoring } from '../score/driving_score';
import { loadSigns } from '../signs/road_signs';
import { importSeedSigns } from '../signs/seed_signs';
import { warn } from '../sound/warnings';
import { EventRules } from './event_rules';
import { AMBER, BLUE, GREEN, Journal, RED } from './journal';
import { PhoneFeed } from './phone_feed';
import { placeOf, speedLimit } from './readings';
import { keepSendingReports } from './report_sender';
import { SignWatch } from './sign_watch';
import { followTracker } from './tracker_feed';
import { TripDistance } from './trip_distance';
import { ZoneWatch } from './zone_watch';

/** After so many ms without a position nobody knows how fast the vehicle is. */
const SILENCE = 30_000;

/** The drive under way. */
export interface Drive {
  /** What tells where the vehicle is. */
  kind: 'tracker' | 'phone';
  /** −1 on a drive that the phone follows itself. */
  vindex: number;
  tag: string;
  startedAt: number;
}

/**
 * One account's drives, one at a time. It runs outside of React, so that it goes on behind other tabs; each part of its
 * state is a store of its own, so that a position a second redraws only what shows it.
 */
export class DriveSession {
  readonly drive = createStore<Drive | undefined>(undefined);
  /** What was last heard of the vehicle. */
  readonly record = createStore<VehicleRecord | undefined>(undefined);
  readonly trail = createStore<Trail>(new TrailKeeper().trail);
  /** Where the map is to look. */
  readonly target = createStore<Coordinate | undefined>(undefined);
  /** Kilometres driven; undefined while they aren't known. */
  readonly distance = createStore<number | undefined>(undefined);
  readonly score = createStore(100);
  /** How many metres the phone's last position may be off. */
  readonly accuracy = createStore(UNKNOWN_ACCURACY);
  /** The phone's sensor feels no movement. */
  readonly isStatic = createStore(false);
  readonly journal = new Journal();
  readonly zones = new ZoneWatch(this.journal);
  readonly rules = new EventRules(this);

  private readonly signs = new SignWatch(this.journal);
  /** In the language of whoever began the drive. */
  t: Translate = (key) => key ?? '';
  private keeper = new TrailKeeper();
  private odometer = new TripDistance();
  private sources: (() => void)[] = [];
  /** Another one whenever a drive begins or ends: what was asked for the one before no longer counts. */
  private serial = 0;
  /** When the socket last told of the vehicle. */
  private heardAt = 0;
  private silence: ReturnType<typeof setTimeout> | undefined;

  /** `knownZones` gives the account's geozones as the live fleet has them. */
  constructor(private readonly knownZones: () => readonly Geozone[]) {}

  /** Prepares for drives; the function that it gives ends the last one. */
  open() {
    const stop = driveScoring.subscribe(({ score, tripKm }) => {
      this.score.set(score);
      // A phone has no count of its own.
      if (this.drive.get()?.kind === 'phone') this.distance.set(tripKm);
    });
    void this.loadZones();
    const stopWaiting = networkStatus.subscribe((isOnline) => {
      if (isOnline && this.zones.isEmpty) void this.loadZones();
    });
    return () => {
      this.end();
      stop();
      stopWaiting();
    };
  }

  startSession(vehicle: VehicleRecord, t: Translate) {
    const { vindex, tag = '' } = vehicle;
    const isCurrent = this.begin({ kind: 'tracker', vindex, tag, startedAt: Date.now() });
    this.t = t;
    const isOnline = networkStatus.isConnected;
    this.journal.add('START', `${t('Drive started')} (Balise${isOnline ? '' : ' - Offline'})`, GREEN);
    if (this.zones.isEmpty) this.watchKnownZones();
    this.sources.push(
      followTracker(vindex, (record, askedAt) => {
        // The socket was quicker than this answer: the vehicle would jump back, and into the last zone again.
        if (askedAt < this.heardAt && isOlder(record, this.record.get())) return;
        this.update(record);
      }),
      wsManager.onPosition((message) => this.hear(vindex, message)),
      wsManager.onAlarm(this.rules.alarm),
    );
    this.prepare(isCurrent);
  }

  async startPhoneSession(t: Translate) {
    const isCurrent = this.begin({ kind: 'phone', vindex: -1, tag: t('My phone'), startedAt: Date.now() });
    const phone = new PhoneFeed((record, accuracy) => {
      this.accuracy.set(accuracy);
      this.update(record);
    });
    this.sources.push(() => phone.stop());
    this.prepare(isCurrent);
    // On a bad network this takes minutes, for which the driver must not wait.
    void this.readOfflineZones(isCurrent);
    const isLocated = await phone.start();
    if (!isCurrent()) return;
    if (isLocated) this.journal.add('START', `${t('Drive started')} (GPS)`, GREEN);
    else Alert.alert(t('Error'), t('GPS permission denied'));
  }

  private begin(drive: Drive) {
    this.leave();
    this.drive.set(drive);
    driveScoring.resetTrip();
    driveScoring.start();
    KeepAwake.activate();
    sounds.prepare();
    AccelerometerModule.start();
    this.sources.push(
      KeepAwake.deactivate,
      AccelerometerModule.stop,
      AccelerometerModule.subscribe({
        onBump: this.rules.bump,
        onRoadType: this.rules.road,
        onMotionState: ({ isStatic }) => this.isStatic.set(isStatic),
      }),
    );
    return whileCurrent(() => this.serial);
  }

  private prepare(isCurrent: () => boolean) {
    void this.readSigns(isCurrent);
    this.sources.push(keepSendingReports((count) => this.journal.add('SYNC', `${count} signalements envoyés`, BLUE)));
  }

  private end() {
    if (!this.drive.get()) return;
    this.leave();
    this.drive.set(undefined);
    this.zones.current.set(undefined);
    driveScoring.stop();
    driveScoring.resetTrip();
    roadQuality.resetTrip();
  }

  /** Lets go of the last drive's sources, and of all that they told. */
  private leave() {
    this.serial += 1;
    for (const stop of this.sources.splice(0)) stop();
    clearTimeout(this.silence);
    this.heardAt = 0;
    this.odometer = new TripDistance();
    this.keeper = new TrailKeeper();
    this.trail.set(this.keeper.trail);
    this.target.set(undefined);
    this.record.set(undefined);
    this.distance.set(undefined);
    this.journal.clear();
  }

  /** All that a position sets off. It comes each second, so none of it may grow with the length of the drive. */
  private update(record: VehicleRecord) {
    this.record.set(record);
    if (this.drive.get()?.kind === 'tracker') this.distance.set(this.odometer.read(record.pw?.dist));
    const place = placeOf(record);
    if (place) {
      this.trail.set(this.keeper.add(place));
      this.moveTo(place);
    }
    // A tracker that has lost its connection goes on being told with the speed that it had then.
    const speed = record.cnx === 0 ? 0 : Math.max(0, record.spe ?? 0);
    const limit = speedLimit(this.zones.current.get(), record);
    if (limit > 0 && speed > limit) {
      this.journal.addOnceInAWhile(`limit ${limit}`, 'SPEED', `${speed.toFixed(0)} km/h > ${limit} km/h`, RED);
      warn('speeding');
    }
    driveScoring.setSpeed(speed);
    driveScoring.setSpeedLimit(limit);
    clearTimeout(this.silence);
    this.silence = setTimeout(() => driveScoring.setSpeed(0), SILENCE);
    if (!place) return;
    if (speed > 0) roadQuality.setPosition(place.latitude, place.longitude, speed);
    this.signs.check(place, record.dir ?? 0, speed);
  }

  /** The socket is ahead of the answers; they bring the rest. */
  private hear(vindex: number, message: PositionEvent) {
    const record = this.record.get();
    if (message.vindex !== vindex || !record) return;
    const { pw, ...news } = readNews(message);
    if (isOlder(news, record)) return;
    this.heardAt = Date.now();
    this.record.set({ ...record, ...news });
    const place = placeAt(news.lt, news.lg);
    if (place) this.moveTo(place);
  }

  private moveTo(place: Coordinate) {
    this.target.set(place);
    this.zones.check(place);
  }

  private async loadZones() {
    const isCurrent = whileCurrent();
    const zones = networkStatus.isConnected ? await getGeozones().catch(() => undefined) : undefined;
    if (!isCurrent()) return;
    if (zones) this.zones.watch(zones);
    else this.watchKnownZones();
  }

  /** Tells how many there are. */
  private watchKnownZones() {
    const zones = this.knownZones();
    if (zones.length) this.zones.watch(zones);
    return zones.length;
  }

  /** The phone may lose the network on the way: what it keeps is renewed while there is one. */
  private async readOfflineZones(isCurrent: () => boolean) {
    const isOnline = networkStatus.isConnected;
    const kept = await getOfflineDataSize();
    if (!isCurrent()) return;
    if (isOnline && (kept.stale || !kept.zones)) {
      const { zones, waypoints } = await downloadAllOfflineData();
      const isRenewed = !(await isZonesStale());
      if (!isCurrent()) return;
      if (isRenewed) this.journal.add('DATA', `${zones} zones, ${waypoints} waypoints`, BLUE);
      else if (!this.zones.isEmpty) return;
    }
    const zones = await getOfflineZones();
    if (!isCurrent()) return;
    if (zones.length || isOnline) return this.zones.watch(zones);
    const count = this.watchKnownZones();
    if (count) this.journal.add('DATA', `${count} zones (cache)`, AMBER);
  }

  private async readSigns(isCurrent: () => boolean) {
    const count = await importSeedSigns();
    const signs = await loadSigns();
    if (!isCurrent()) return;
    if (count) this.journal.add('DATA', `${count} panneaux importés`, BLUE);
    this.signs.watch(signs);
  }
}

const isOlder = (one: Pick<VehicleRecord, 'dt'>, other: Pick<VehicleRecord, 'dt'> | undefined) =>
  Boolean(one.dt && other?.dt && one.dt < other.dt);
