import { ask } from '@/core/server/ask';
import { fields, number, rows, text, type Row } from '@/core/server/read';
import { accepted, answered } from '@/core/server/replies';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { today } from '@/core/time/days';

import { ALARM_COLORS } from '../shared/colors';

/** One alarm that a vehicle raised. What the server leaves out is "" or 0. */
export interface AlarmRow {
  /** Alarm code. */
  aid: number;
  vindex: number;
  tag: string;
  /** "YYYY-MM-DD hh:mm:ss". */
  dat: string;
  /** For `FormattedLoc`. */
  loc: string;
  spe: number;
  drv: string;
  lat: number;
  lng: number;
  dsc: string;
  inf: string;
  /** File names of the captures of camera channels 1 and 2. */
  ch1: string;
  ch2: string;
}

/** One kind of alarm as the server sums it up. */
export type AlertsInfoRow = ReturnType<typeof readAlertsInfo>;
const readAlertsInfo = fields({
  aid: number,
  name: text,
  /** Colour class, see `alarmTypeColor`. */
  type: number,
  total: number,
});

/** Colours of the classes 0 to 7. */
export const ALARM_TYPE_COLORS: readonly string[] = [
  TONES.gray,
  ALARM_COLORS.driving,
  ALARM_COLORS.device,
  '#0094fe',
  '#777777',
  '#F78E03',
  ALARM_COLORS.camera,
  ALARM_COLORS.camera,
];

export const alarmTypeColor = (type = 0) => ALARM_TYPE_COLORS[type] ?? TONES.gray;

/** Glyph names by alarm code. */
export const ALARM_ICONS: Readonly<Record<number, GlyphName | undefined>> = {
  200: 'battery',
  208: 'signal',
  300: 'carimpact',
  301: 'speedometer',
  302: 'clock',
  303: 'trailer',
  304: 'braking',
  305: 'accelerate1',
  306: 'cornering',
  307: 'warning',
  712: 'stopwatch',
  714: 'carimpact',
  719: 'car_crash',
  720: 'a-suddenlanechange',
  721: 'distance',
};

export const alarmIcon = (code: number) => ALARM_ICONS[code] ?? 'warning';

/** Takes a reply or a stored list. */
export const readAlarms = (reply: unknown): AlarmRow[] => rows(reply).map(readAlarm);

export const readAlertsInfos = (reply: unknown): AlertsInfoRow[] => rows(reply).map(readAlertsInfo);

function readAlarm(row: Row): AlarmRow {
  return {
    aid: number(row.aid),
    vindex: number(row.vindex),
    tag: text(row.tag),
    dat: text(row.dat),
    loc: text(row.loc),
    spe: number(row.spe),
    drv: text(row.drv),
    lat: number(row.lat),
    lng: number(row.lng),
    dsc: text(row.dsc),
    inf: text(row.inf),
    ch1: text(row.ch1),
    ch2: text(row.ch2),
  };
}

interface Wanted {
  /** How many of the newest to leave out. */
  start?: number;
  limit?: number;
  /** Alarm codes, separated by commas; "" for all. */
  aid?: string;
  vs?: number;
}

/** With so many there may be more. */
export const ALARMS_AT_ONCE = 5000;

/**
 * The account's alarms from one day to another, newest first. A refusal fails, as an unanswered request does: neither
 * means that there were no alarms.
 */
export async function fetchAlerts(date1: string, date2: string, wanted: Wanted = {}): Promise<AlarmRow[]> {
  const period = { date1, time1: '00:00:00', date2, time2: '23:59:59' };
  const { start = 0, limit = ALARMS_AT_ONCE, aid, vs } = wanted;
  const list = { frm: 'AlarmPreview', task: 'list', ...period, start, limit, aid: aid || undefined, vs };
  return readAlarms(accepted(answered(await ask(list))));
}

/** Alarms have no id. Two zones that were entered at once are two alarms. */
export const alarmKey = ({ vindex, aid, dat, inf }: AlarmRow) => `${dat} ${vindex} ${aid} ${inf}`;

export const fetchAlertsSummary = async (): Promise<AlertsInfoRow[]> =>
  readAlertsInfos(accepted(await ask({ sys: 'GetAlertsInfos' })));

/** With so many a vehicle may have had more today. */
export const MOST_TODAY = 100;

/** Today's newest alarms of one vehicle. */
export async function fetchVehicleAlerts(vindex: number): Promise<AlarmRow[]> {
  const day = today();
  return fetchAlerts(day, day, { vs: vindex, limit: MOST_TODAY });
}
