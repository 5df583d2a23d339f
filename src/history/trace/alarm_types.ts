/*
 * Finds the label, icon and colour under which a trace shows an alarm code. The table here is
 * asked first, then the general catalogue, and at last an entry is made from the code itself, so a
 * caller gets something to show for every number.
 */
import { getAlarmTypeByCode } from '@/core/notifications/alarm_types';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { ALARM_COLORS } from '@/fleet/shared/colors';

export interface TraceAlarmType {
  label: string;
  icon: GlyphName;
  color: string;
}

/**
 * undefined is part of the value type because most numbers have no entry; the compiler then
 * insists on a fallback. An entry here hides the catalogue's entry for the same code.
 */
export const TRACE_ALARM_TYPES: Readonly<Record<number, TraceAlarmType | undefined>> = {
  300: { label: 'Impact', icon: 'carimpact', color: TONES.red },
  301: { label: 'Exces de vitesse', icon: 'speedometer', color: ALARM_COLORS.driving },
  302: { label: 'Au ralenti', icon: 'clock', color: ALARM_COLORS.driving },
  303: { label: 'Remorquage', icon: 'trailer', color: ALARM_COLORS.driving },
  304: { label: 'Freinage brusque', icon: 'braking', color: ALARM_COLORS.driving },
  305: { label: 'Accel. brusque', icon: 'accelerate1', color: ALARM_COLORS.driving },
  306: { label: 'Virage brusque', icon: 'cornering', color: ALARM_COLORS.driving },
  307: { label: 'SOS', icon: 'warning', color: TONES.darkRed },
  200: { label: 'Batterie faible', icon: 'battery', color: ALARM_COLORS.device },
  208: { label: 'GSM brouille', icon: 'signal', color: ALARM_COLORS.device },
  712: { label: 'Conduite prolongee', icon: 'stopwatch', color: ALARM_COLORS.camera },
  714: { label: 'Impact DMS', icon: 'carimpact', color: ALARM_COLORS.camera },
  719: { label: 'Collision frontale', icon: 'car_crash', color: ALARM_COLORS.camera },
  720: { label: 'Franchissement ligne', icon: 'a-suddenlanechange', color: ALARM_COLORS.camera },
  721: { label: 'Distance securite', icon: 'distance', color: ALARM_COLORS.camera },
};

/**
 * Turns the catalogue's name into label. Without a match the missing type is returned as it is,
 * which lets the ?? in traceAlarmType move on.
 */
function inCatalogue(code: number): TraceAlarmType | undefined {
  const type = getAlarmTypeByCode(code);
  return type && { label: type.name, icon: type.icon, color: type.color };
}

/**
 * Code 300 is in the table and gives Impact. A code found in neither place, say 999, becomes
 * "Alerte #999" with a red warning icon.
 */
export const traceAlarmType = (code: number): TraceAlarmType =>
  TRACE_ALARM_TYPES[code] ?? inCatalogue(code) ?? { label: `Alerte #${code}`, icon: 'warning', color: TONES.red };
