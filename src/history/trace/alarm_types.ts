import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

export interface TraceAlarmType {
  label: string;
  icon: GlyphName;
  color: string;
}

export const TRACE_ALARM_TYPES: Readonly<Record<number, TraceAlarmType | undefined>> = {
  300: { label: 'Impact', icon: 'carimpact', color: TONES.red },
  301: { label: 'Exces de vitesse', icon: 'speedometer', color: '#eb2c00' },
  302: { label: 'Au ralenti', icon: 'clock', color: '#eb2c00' },
  303: { label: 'Remorquage', icon: 'car_crash', color: '#eb2c00' },
  304: { label: 'Freinage brusque', icon: 'flash', color: '#eb2c00' },
  305: { label: 'Accel. brusque', icon: 'flash', color: '#eb2c00' },
  306: { label: 'Virage brusque', icon: 'flash', color: '#eb2c00' },
  307: { label: 'SOS', icon: 'warning', color: TONES.darkRed },
  200: { label: 'Batterie faible', icon: 'battery', color: '#ffc700' },
  208: { label: 'GSM brouille', icon: 'signal', color: '#ffc700' },
  712: { label: 'Conduite prolongee', icon: 'eyes', color: '#CC00CC' },
  714: { label: 'Impact DMS', icon: 'carimpact', color: '#CC00CC' },
  719: { label: 'Collision frontale', icon: 'car_crash', color: '#CC00CC' },
  720: { label: 'Franchissement ligne', icon: 'a-suddenlanechange', color: '#CC00CC' },
  721: { label: 'Distance securite', icon: 'distance', color: '#CC00CC' },
};

export const traceAlarmType = (code: number): TraceAlarmType =>
  TRACE_ALARM_TYPES[code] ?? { label: `Alerte #${code}`, icon: 'warning', color: TONES.red };
