import { TONES } from '@/core/theme/tones';

/** What a vehicle does, on every list, chip, marker, header and trace. */
export const STATE_COLORS = {
  moving: TONES.green,
  stopped: TONES.blue,
  offline: TONES.gray,
  /** The server holds the vehicle to be in alarm now. */
  alarm: TONES.red,
  /** It has raised alerts, whatever it does now. */
  alerts: TONES.yellow,
} as const;

/** A page about one vehicle, and every button that leads to it. */
export const FEATURE_COLORS = {
  realTime: '#009999',
  pursuit: '#2566b8',
  trips: '#f5b80c',
  playback: '#cc0000',
  centralLock: '#a352a3',
  camera: '#F20001',
} as const;

/** The families of alarms. */
export const ALARM_COLORS = { driving: '#eb2c00', device: '#ffc700', camera: '#CC00CC' } as const;
