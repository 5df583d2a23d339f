import type { TextKey } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import { fleetNow } from '@/core/time/fleet_clock';
import type { PickerOption } from '@/kit';

/** One of a server's list. */
export interface ReportOption {
  value: number | string;
  name: string;
  glyph?: Glyph;
  /** A second line. */
  sub?: string;
}

/** The server's lists that a report can be narrowed by. */
export type SelectSource = 'alarms' | 'securityRules' | 'geozones' | 'geozonesDelay';

/** One option of a report. Its `name` is the key that it is sent under. */
export type ReportField = { name: string; labelKey: TextKey; helpKey?: TextKey } & (
  | { type: 'combo'; defaultValue: number | string; options: readonly PickerOption<number | string>[] }
  | { type: 'multiselect'; defaultValue?: undefined; source: SelectSource }
  | { type: 'checkbox'; defaultValue: boolean }
  | { type: 'number'; defaultValue: number; min: number; max: number; placeholder?: string }
  | { type: 'text'; defaultValue?: string; placeholder?: string }
);

const numbered = (length: number, valueAt: (place: number) => number) =>
  Array.from({ length }, (_, place) => ({ value: valueAt(place), name: String(valueAt(place)) }));

export const REPORT_COMBOS = {
  ReportModesMin: [
    { value: 1, label: 'By Default' },
    { value: 2, label: 'List for treatment' },
  ],
  ReportModes: [
    { value: 1, label: 'By Default' },
    { value: 2, label: 'Grouped List' },
    { value: 3, label: 'Non grouped List' },
    { value: 4, label: 'Non grouped List no header' },
  ],
  ScoresReportModes: [
    { value: 1, label: 'Individual Bulletins' },
    { value: 2, label: 'Full List' },
    { value: 3, label: 'Grouped List' },
    { value: 4, label: 'Summary Chart' },
  ],
  StopsPeriod: [
    { value: 2, label: '2 min' },
    { value: 5, label: '5 min' },
    { value: 10, label: '10 min' },
    { value: 30, label: '30 min' },
    { value: 60, label: '1 h' },
    { value: 120, label: '2 h' },
    { value: 180, label: '3 h' },
    { value: 240, label: '4 h' },
    { value: 360, label: '6 h' },
    { value: 720, label: '12 h' },
    { value: 1440, label: '24 h' },
  ],
  MapTypes: [
    { value: 'ROADMAP', label: 'Roadmap' },
    { value: 'DARK', label: 'Dark' },
    { value: 'DARKBLUE', label: 'Dark Blue' },
    { value: 'DARKYELLOW', label: 'Dark Yellow' },
    { value: 'SATELLITE', label: 'Satellite' },
    { value: 'HYBRID', label: 'Hybrid' },
    { value: 'TERRAIN', label: 'Terrain' },
    { value: 'OSM', label: 'OpenStreetMap' },
    { value: 'BING', label: 'Bing' },
    { value: 'OVI', label: 'Ovi' },
  ],
  DelayInGeozone: [
    { value: 0, label: 'None' },
    { value: 5, label: '5 min' },
    { value: 10, label: '10 min' },
    { value: 15, label: '15 min' },
    { value: 20, label: '20 min' },
    { value: 25, label: '25 min' },
    { value: 30, label: '30 min' },
    { value: 45, label: '45 min' },
    { value: 60, label: '1 h' },
    { value: 75, label: '1h15' },
    { value: 90, label: '1h30' },
    { value: 120, label: '2 h' },
    { value: 240, label: '4 h' },
    { value: 480, label: '8 h' },
    { value: 960, label: '16 h' },
    { value: 1440, label: '24 h' },
    { value: 2880, label: '48 h' },
  ],
  RotationInGeozone: [
    { value: 0, label: 'No' },
    { value: 1, label: 'Yes' },
  ],
  YearMonths: [
    { value: 0, label: 'Whole year' },
    { value: 1, label: 'January' },
    { value: 2, label: 'February' },
    { value: 3, label: 'March' },
    { value: 4, label: 'April' },
    { value: 5, label: 'May' },
    { value: 6, label: 'June' },
    { value: 7, label: 'July' },
    { value: 8, label: 'August' },
    { value: 9, label: 'September' },
    { value: 10, label: 'October' },
    { value: 11, label: 'November' },
    { value: 12, label: 'December' },
  ],
  SpeedUnit: [
    { value: 0, label: 'km/h' },
    { value: 1, label: 'm/s' },
  ],
  ZoomLevel: numbered(18, (level) => level),
  TrailersStatus: [
    { value: 0, label: 'Unhitched' },
    { value: 1, label: 'Coupled' },
    { value: 2, label: 'All status' },
  ],
  OfflineDelay: [
    { value: 0, label: 'Offline since 1H' },
    { value: 24, label: 'Offline since 24H' },
    { value: 48, label: 'Offline since 48H' },
    { value: 72, label: 'Offline since 72H' },
    { value: 168, label: 'Offline since 1 week' },
    { value: 720, label: 'Offline since 1 month' },
    { value: 1440, label: 'Offline since 2 months' },
    { value: 2160, label: 'Offline since 3 months' },
  ],
} satisfies Record<string, readonly PickerOption<number | string>[]>;

const combo = (name: string, labelKey: TextKey, list: keyof typeof REPORT_COMBOS, defaultValue: number | string) =>
  ({ type: 'combo', name, labelKey, options: REPORT_COMBOS[list], defaultValue }) as const;
const several = (name: string, labelKey: TextKey, source: SelectSource, helpKey: TextKey) =>
  ({ type: 'multiselect', name, labelKey, source, helpKey }) as const;
const checkbox = (name: string, labelKey: TextKey, defaultValue: boolean) =>
  ({ type: 'checkbox', name, labelKey, defaultValue }) as const;

export const FIELDS = {
  mode: combo('repmode', 'Report type', 'ReportModesMin', 1),
  listMode: combo('repmode', 'Report type', 'ReportModes', 1),
  scoresMode: combo('repmode', 'Report type', 'ScoresReportModes', 1),
  stperiod: combo('stperiod', 'Report stops from', 'StopsPeriod', 5),
  mapmode: combo('mapmode', 'Map type', 'MapTypes', 'ROADMAP'),
  delayinzone: combo('delayinzone', 'Minimum delay', 'DelayInGeozone', 0),
  rotation: combo('rotation', 'Rotation mode', 'RotationInGeozone', 0),
  // Asked for at each form: the application may have been open since last year.
  month: {
    ...combo('month', 'Period', 'YearMonths', 0),
    get defaultValue() {
      return fleetNow().getMonth() + 1;
    },
  },
  year: {
    type: 'combo',
    name: 'year',
    labelKey: 'Year',
    get options() {
      return numbered(11, (back) => fleetNow().getFullYear() - back);
    },
    get defaultValue() {
      return fleetNow().getFullYear();
    },
  },
  speedunit: combo('speedunit', 'Speed unit', 'SpeedUnit', 0),
  mapzoom: combo('mapzoom', 'Zoom level', 'ZoomLevel', 10),
  attach: combo('attach', 'Trailers status', 'TrailersStatus', 2),
  offlinedelay: combo('offlinedelay', 'Offline since', 'OfflineDelay', 0),
  alarmlist: several('alarmlist', 'Alarm types', 'alarms', 'None selected = all alarms'),
  zones: several('zoneslist', 'Geozones', 'geozones', 'None selected = all zones'),
  zonesWithDelay: several('zoneslist', 'Geozones', 'geozonesDelay', 'None selected = all zones'),
  ruleslist: several('ruleslist', 'Safety rules', 'securityRules', 'None selected = all rules'),
  template: checkbox('template', 'DMS camera (anti-fatigue)', false),
  cpdist: checkbox('cpdist', 'Based on distance (per 1000 km)', false),
  sinfo: checkbox('sinfo', 'Print info', true),
  sphone: checkbox('sphone', 'Print phone', true),
  semail: checkbox('semail', 'Print email', false),
  sgroup: checkbox('sgroup', 'Print group', true),
  saddress: checkbox('saddress', 'Print address', false),
  alarmlevel: {
    type: 'number',
    name: 'alarmlevel',
    labelKey: 'Fuel alarm threshold (%)',
    defaultValue: 4,
    min: 4,
    max: 99,
  },
} satisfies Record<string, ReportField>;
