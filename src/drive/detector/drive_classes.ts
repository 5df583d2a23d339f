import { fields, list, number, text } from '@/core/server/read';
import { table } from '@/core/text/table';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

/** Something that the camera sees, as the detector page reports it. */
export type DriveDetection = ReturnType<typeof readDetection>;
export const readDetection = fields({
  /** One of the 80 names of the COCO data set. */
  class: text,
  /** 0 to 1. */
  score: number,
  /** Left, top, width and height in the frame. */
  bbox: (value): readonly number[] => list(value).map((side) => number(side)),
});

interface DriveClass {
  icon: GlyphName;
  color: string;
  label: string;
  /** Worth a warning to the driver. */
  critical: boolean;
  /** In km/h: below it nobody is warned. */
  minSpeed: number;
  /** Between two warnings. */
  cooldownMs: number;
}

/** People without a car around them. */
const FRAIL = { critical: true, minSpeed: 15, cooldownMs: 15_000 };
const TRAFFIC = { critical: false, minSpeed: 20, cooldownMs: 30_000 };
const ORDER = { critical: true, minSpeed: 0, cooldownMs: 10_000 };

/** What matters on the road. */
export const DRIVE_CLASSES = table<DriveClass>({
  person: { ...FRAIL, icon: 'user', color: TONES.red, label: 'Piéton' },
  bicycle: { ...FRAIL, icon: 'device-motorcycle', color: TONES.orange, label: 'Vélo' },
  car: { ...TRAFFIC, icon: 'road-truck', color: TONES.blue, label: 'Voiture' },
  motorcycle: { ...FRAIL, icon: 'device-motorcycle', color: TONES.orange, label: 'Moto' },
  bus: { ...TRAFFIC, icon: 'road-truck', color: TONES.violet, label: 'Bus' },
  truck: { ...TRAFFIC, icon: 'road-truck', color: '#6366f1', label: 'Camion' },
  'traffic light': { ...ORDER, icon: 'warning', color: TONES.green, label: 'Feu' },
  'stop sign': { ...ORDER, icon: 'warning', color: TONES.red, label: 'Stop' },
});

const LEAST_SCORE = 0.6;

export const filterDriveDetections = (seen: readonly DriveDetection[]) =>
  seen.filter((one) => one.score >= LEAST_SCORE && Object.hasOwn(DRIVE_CLASSES, one.class));

/** Whether the vehicle is fast enough for a warning of this class. */
export const shouldAlert = (name: string, speed: number) => speed >= (DRIVE_CLASSES[name]?.minSpeed ?? Infinity);
