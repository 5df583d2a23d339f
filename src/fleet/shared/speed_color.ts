import { STATE_COLORS } from './colors';

/** How far over its limit a vehicle is before it asks for attention. */
const FAR_OVER = 1.33;

/** The colour of a speed beside its limit; a limit of 0 is none. `cnx` is the record's connection flag. */
export function getSpeedColor(speed: number, limit: number, cnx?: number) {
  if (cnx === 0) return STATE_COLORS.offline;
  if (speed < 2) return '#228aff';
  if (limit <= 0 || speed < 0.75 * limit) return '#0ba800';
  return speed < limit ? '#fd8e00' : '#eb2c00';
}

export const shouldBlink = (speed: number, limit: number) => limit > 0 && speed >= FAR_OVER * limit;
