import { fields, number, rows } from '@/core/server/read';
import { Listeners, type Listener } from '@/core/state/listeners';
import { storedRecord } from '@/core/state/stored_record';
import { TONES } from '@/core/theme/tones';

import { metresApart, type Point } from '../geo/zone_geometry';

/** The road-quality index, from 1 for a smooth road to 5. */
export type Rqi = 1 | 2 | 3 | 4 | 5;

/** The variances from which a road is graded 2, 3, 4 and 5. */
export const RQI_THRESHOLD_1 = 0.5;
export const RQI_THRESHOLD_2 = 2;
export const RQI_THRESHOLD_3 = 5;
export const RQI_THRESHOLD_4 = 12;
/** The window of acceleration samples spans 5 s when they come at this interval. */
export const RQI_SAMPLE_INTERVAL_MS = 100;
export const RQI_WINDOW_SIZE = 5000 / RQI_SAMPLE_INTERVAL_MS;
export const RQI_SEGMENT_DISTANCE_M = 100;
export const RQI_MIN_SPEED_KMH = 5;

export const RQI_LABELS: Readonly<Record<Rqi, string>> = {
  1: 'Excellent',
  2: 'Bon',
  3: 'Moyen',
  4: 'Mauvais',
  5: 'Très mauvais',
};

export const RQI_COLORS: Readonly<Record<Rqi, string>> = {
  1: TONES.green,
  2: '#84cc16',
  3: '#facc15',
  4: TONES.orange,
  5: TONES.red,
};

/** Some hundred metres of road. */
export type RoadSegment = ReturnType<typeof readSegment>;
const readSegment = fields({
  /** When and where its end was reached. */
  ts: number,
  lat: number,
  lng: number,
  rqi: (value) => Math.min(5, Math.max(1, Math.round(number(value)))) as Rqi,
  variance: number,
  /** The mean, in km/h. */
  speed: number,
});

export interface RoadQualityStats {
  /** Of the last segment; 0 before the first one of a trip. */
  currentRqi: Rqi | 0;
  currentVariance: number;
  /** Since the application began. */
  totalSegments: number;
  avgRqi: number;
  sampleCount: number;
}

/** A longer step between two positions is a jump of the receiver, or a pause of it. */
const LONGEST_STEP = 50;
const MOST_STORED = 2000;
/** Fewer samples say nothing about a road. */
const LEAST_SAMPLES = 10;

const NEW_SEGMENT = { distance: 0, speedSum: 0, speeds: 0 };

/** Grades the road driven over from the roughness that the phone feels. */
export class RoadQualityService {
  private samples: number[] = [];
  private sampleCount = 0;
  private last: Point | undefined;
  private segment = { ...NEW_SEGMENT };
  private currentRqi: Rqi | 0 = 0;
  private currentVariance = 0;
  private totalSegments = 0;
  private avgRqi = 0;
  private readonly statsSubs = new Listeners<[RoadQualityStats]>('Road quality');
  private readonly segmentSubs = new Listeners<[RoadSegment]>('Road segment');
  /** Oldest first. */
  private readonly stored = storedRecord<readonly RoadSegment[]>('road_quality_segments', {
    read: (stored) => (Array.isArray(stored) ? rows(stored).map(readSegment) : undefined),
    missing: [],
    keepsUnreadable: true,
  });

  addAccelSample(acceleration: number) {
    this.samples = [...this.samples, acceleration].slice(-RQI_WINDOW_SIZE);
    this.countSample();
  }

  /** Takes a roughness that was computed elsewhere. */
  setExternalVariance(variance: number) {
    this.currentVariance = variance;
    this.countSample();
  }

  /** In degrees and km/h. */
  setPosition(lat: number, lng: number, speed: number) {
    if (speed < RQI_MIN_SPEED_KMH) return;
    const here = { lat, lng };
    const step = this.last ? metresApart(this.last, here) : LONGEST_STEP;
    // Without a fix a receiver gives 0.
    this.last = lat && lng ? here : undefined;
    if (step < LONGEST_STEP) {
      this.segment.distance += step;
      this.segment.speedSum += speed;
      this.segment.speeds += 1;
    }
    if (this.segment.distance >= RQI_SEGMENT_DISTANCE_M) this.closeSegment(here);
  }

  /** The count and the mean of all segments stay, as do the stored ones. */
  resetTrip() {
    this.clearSegment();
    this.last = undefined;
    this.currentRqi = 0;
    this.currentVariance = 0;
    this.statsSubs.tell(this.getStats());
  }

  getStats(): RoadQualityStats {
    const { currentRqi, currentVariance, totalSegments, avgRqi, sampleCount } = this;
    return { currentRqi, currentVariance, totalSegments, avgRqi, sampleCount };
  }

  /** Newest first. */
  async getStoredSegments(limit = 500): Promise<RoadSegment[]> {
    const segments = await this.stored.load();
    return segments.slice(Math.max(0, segments.length - limit)).reverse();
  }

  /** Calls at once, and then with each segment and new trip. Gives what ends it. */
  subscribeStats(listener: Listener<[RoadQualityStats]>) {
    return this.statsSubs.addWith(listener, this.getStats());
  }

  /** Calls with each new segment. Gives what ends it. */
  subscribeSegment(listener: Listener<[RoadSegment]>) {
    return this.segmentSubs.add(listener);
  }

  private countSample() {
    this.sampleCount = Math.min(RQI_WINDOW_SIZE, this.sampleCount + 1);
  }

  private clearSegment() {
    this.segment = { ...NEW_SEGMENT };
    this.samples = [];
    this.sampleCount = 0;
  }

  private closeSegment(end: Point) {
    const variance = this.currentVariance > 0 ? this.currentVariance : varianceOf(this.samples);
    if (!(variance > 0)) {
      this.segment.distance = 0;
      return;
    }
    const { speedSum, speeds } = this.segment;
    const rqi = rqiOf(variance);
    const segment = { ts: Date.now(), ...end, rqi, variance, speed: speeds && speedSum / speeds };
    this.currentRqi = rqi;
    this.currentVariance = variance;
    this.totalSegments += 1;
    this.avgRqi += (rqi - this.avgRqi) / this.totalSegments;
    this.clearSegment();
    void this.stored.change((segments) => [...segments, segment].slice(-MOST_STORED));
    this.segmentSubs.tell(segment);
    this.statsSubs.tell(this.getStats());
  }
}

function rqiOf(variance: number): Rqi {
  if (variance < RQI_THRESHOLD_1) return 1;
  if (variance < RQI_THRESHOLD_2) return 2;
  if (variance < RQI_THRESHOLD_3) return 3;
  return variance < RQI_THRESHOLD_4 ? 4 : 5;
}

function varianceOf(samples: readonly number[]) {
  if (samples.length < LEAST_SAMPLES) return 0;
  const meanOf = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;
  const mean = meanOf(samples);
  return meanOf(samples.map((sample) => (sample - mean) ** 2));
}

export const roadQuality = new RoadQualityService();
