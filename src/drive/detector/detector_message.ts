import { fields, list, number, text, type Row } from '@/core/server/read';

import { readDetection, type DriveDetection } from './drive_classes';

/** What the detector page says: how it gets on, that it failed, or what is in a frame. */
export type DetectorMessage = { status: string } | { error: string } | ReturnType<typeof readFrame>;
const readFrame = fields({
  detections: (value): readonly DriveDetection[] => list(value).map(readDetection),
  /** Frames analysed in a second. */
  fps: number,
  /** In km/h, read from a sign; 0 for none. */
  speedSign: number,
  /** "red", "orange" or "green"; empty for none. */
  trafficLight: text,
});

export function readDetectorMessage(message: Row): DetectorMessage | undefined {
  if (text(message.status)) return { status: text(message.status) };
  if (message.error !== undefined) return { error: text(message.error) };
  const { detections = [] } = message;
  return Array.isArray(detections) ? readFrame(message) : undefined;
}

/** The surest of each class, in the order in which the classes come. */
export function bestOfClasses(seen: readonly DriveDetection[]) {
  const best = new Map<string, DriveDetection>();
  for (const one of seen) {
    if (one.score > (best.get(one.class)?.score ?? -Infinity)) best.set(one.class, one);
  }
  return [...best.values()];
}
