import { list, number, record, text, type Row } from '@/core/server/read';

import type { DriveDetection } from './drive_classes';

/** What the detector page says: how it gets on, that it failed, or what is in a frame. */
export type DetectorMessage =
  | { status: string }
  | { error: string }
  | {
      detections: readonly DriveDetection[];
      /** Frames analysed in a second. */
      fps: number;
      /** In km/h, read from a sign; 0 for none. */
      speedSign: number;
      /** "red", "orange" or "green"; empty for none. */
      trafficLight: string;
    };

export function readDetectorMessage(message: Row): DetectorMessage | undefined {
  if (text(message.status)) return { status: text(message.status) };
  if (message.error !== undefined) return { error: text(message.error) };
  const { detections = [] } = message;
  if (!Array.isArray(detections)) return undefined;
  return {
    detections: detections.map(record).map((one) => ({
      class: text(one.class),
      score: number(one.score),
      bbox: list(one.bbox).map((side) => number(side)),
    })),
    fps: number(message.fps),
    speedSign: number(message.speedSign),
    trafficLight: text(message.trafficLight),
  };
}

/** The surest of each class, in the order in which the classes come. */
export function bestOfClasses(seen: readonly DriveDetection[]) {
  const best = new Map<string, DriveDetection>();
  for (const one of seen) {
    if (one.score > (best.get(one.class)?.score ?? -Infinity)) best.set(one.class, one);
  }
  return [...best.values()];
}
