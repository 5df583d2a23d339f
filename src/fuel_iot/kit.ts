import { table } from '@/core/text/table';
import { TONES } from '@/core/theme/tones';

export const IOT_ACCENT = TONES.darkGreen;

export const IOT_COLORS = {
  blue: '#2566b8',
  sky: '#0ea5e9',
  violet: '#7c3aed',
  orange: '#e77b19',
  pink: '#ec4899',
  crimson: '#c0392b',
  teal: '#009999',
  /** What only informs. */
  plain: '#6b7280',
  /** Switched off, unknown, not there. */
  off: TONES.gray,
  good: TONES.green,
  fuel: TONES.amber,
  warning: TONES.amber,
  bad: TONES.red,
  simulated: TONES.amber,
} as const;

export const IOT_GLYPHS = {
  plugin: 'power-plug',
  object: 'modem',
  catalog: 'list',
  rule: 'flash',
  journal: 'document1',
  event: 'bell1',
  vehicle: 'deliveryroadtransporttransportationtruckvehic',
  client: 'user1',
  setting: 'cog',
  profile: 'ruler',
  fuel: 'fuelpump',
  play: 'play3',
  sim: 'stack',
} as const;

const CATEGORIES = table<string>({
  fuel: IOT_COLORS.fuel,
  carburant: IOT_COLORS.fuel,
  temperature: IOT_COLORS.sky,
  temp: IOT_COLORS.sky,
  driver: IOT_COLORS.violet,
  ibutton: IOT_COLORS.violet,
  rfid: IOT_COLORS.violet,
  door: IOT_COLORS.pink,
  io: IOT_COLORS.pink,
  camera: IOT_COLORS.crimson,
  video: IOT_COLORS.crimson,
  weight: IOT_ACCENT,
  load: IOT_ACCENT,
});

/** By what an accessory is for. */
export const categoryColor = (category: string) => CATEGORIES[category.toLowerCase()] ?? IOT_COLORS.plain;

/** The first that a link's name contains. */
const TRANSPORTS: readonly (readonly [RegExp, string])[] = [
  [/BLE|BLUETOOTH/, IOT_COLORS.blue],
  [/485|SERIAL/, IOT_COLORS.orange],
  [/CAN/, IOT_COLORS.violet],
  [/1WIRE|ONEWIRE/, IOT_ACCENT],
  [/ANALOG|DIGITAL/, IOT_COLORS.pink],
];

/** By the link between an accessory and its tracker. */
export const transportColor = (transport: string) =>
  TRANSPORTS.find(([names]) => names.test(transport.toUpperCase()))?.[1] ?? IOT_COLORS.plain;
