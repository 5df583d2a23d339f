import type { TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { FIELDS as F, type ReportField } from './fields';

/** What a report runs on: vehicles, drivers, trailers, or ("P") the whole account. */
export type DataSource = 'V' | 'D' | 'T' | 'P';

export interface ReportDefinition {
  id: string;
  /** The server's name of the report. */
  className: string;
  labelKey: TextKey;
  category: TextKey;
  glyph: GlyphName;
  color: string;
  datasource: DataSource;
  /** Its period has times of day. */
  hasTimeRange: boolean;
  extraFields: readonly ReportField[];
}

type Entry = [
  id: string,
  labelKey: TextKey,
  glyph: GlyphName,
  color: string,
  datasource: DataSource,
  hasTimeRange: boolean,
  ...extraFields: ReportField[],
];

const [TIMES, DAYS] = [true, false];

// prettier-ignore
const BY_CATEGORY: readonly [category: TextKey, entries: readonly Entry[]][] = [
  ['Trips section', [
    ['Summary', 'Global Summary', 'tnv_square', '#307dc9', 'V', TIMES, F.mode, F.stperiod],
    ['StartStopDaily', 'Daily Trips', 'trips_daily', '#3498db', 'V', TIMES, F.mode, F.stperiod],
    ['StartStopDetails', 'Trips Log', 'trips_log', '#3498db', 'V', TIMES, F.listMode, F.stperiod],
    ['StartStopSummary', 'Trips Summary', 'trips_summary', '#3498db', 'V', TIMES, F.mode, F.stperiod],
    ['TrkMonitor', 'Routes Tracking', 'trips_follow', '#1abc9c', 'V', DAYS],
    ['TrkMonitorWayPoints', 'WayPoints Visits', 'geotargeting_io', '#1abc9c', 'V', DAYS],
    ['StartStopMaps', 'Stops on Maps', 'stop2', '#3498db', 'V', TIMES, F.mapmode, F.stperiod],
    ['TrkMonitorMaps', 'Routes on Maps', 'trips_maps', '#1abc9c', 'V', TIMES, F.mapmode, F.stperiod],
  ]],
  ['Speeds', [
    ['MaxSpeed', 'Max Speeds', 'speedometer', '#990099', 'V', DAYS],
    ['SpeedViolationCharts', 'Overspeed Graphs', 'speeding_graph', '#c0392b', 'V', DAYS],
    ['SpeedViolationDetails', 'Speeding', 'speeding_details', '#c0392b', 'V', DAYS],
    ['SpeedViolationSummary', 'Overspeed Summary', 'speeding_summary', '#c0392b', 'V', DAYS],
    ['SpeedViolationMonthly', 'Overspeeds Group/Month', 'speeding_monthly', '#c0392b', 'V', DAYS],
    ['SpeedViolationMonthlyVehicle', 'Overspeeds Vehicle/Month', 'alarms_monthly', '#c0392b', 'V', DAYS],
    ['SpeedProfile', 'Speed profile', 'speedprofile', '#9b59b6', 'V', DAYS],
    ['Impacts', 'Impacts', 'car_crash', '#9b59b6', 'V', DAYS],
  ]],
  ['Alerts & Idling', [
    ['AlarmsSummary', 'Alerts Summary', 'school_bell', '#f5b80c', 'V', TIMES, F.mode, F.template],
    ['AlarmsDetails', 'Alerts Log', 'school_bell_plus', '#f5b80c', 'V', TIMES, F.mode, F.alarmlist],
    ['IdlingSummary', 'Idling Summary', 'stopwatchtimetiming', '#4d4d4d', 'V', DAYS],
    ['IdlingDetails', 'Idling Log', 'stopwatch_log', '#4d4d4d', 'V', DAYS],
    ['SecurityRules', 'Safety Rules', 'problems_alert', '#c0392b', 'V', TIMES, F.ruleslist],
  ]],
  ['Geozones', [
    ['GeozoneByVehicles', 'Stay in GeoZones', 'map-zone', '#4d4d4d', 'V', TIMES, F.listMode, F.delayinzone, F.zones],
    ['GeozoneWithDelayByVehicles', 'Delays in GeoZones', 'hourglass', '#4d4d4d', 'V', TIMES, F.listMode, F.delayinzone, F.zonesWithDelay],
    ['GeozoneTrips', 'Travels between GeoZones', 'zone_trips', '#4d4d4d', 'V', TIMES, F.mode, F.rotation, F.zones],
  ]],
  ['Drivers', [
    ['DriversActivityDaily', 'Drivers Daily Activity', 'appointmentcalendarplanschedule', '#fbc500', 'D', DAYS],
    ['DriversActivitySummary', 'Drivers Activity Summary', 'audience_growth', '#fbc500', 'D', DAYS],
    ['DriversAlarmsSummary', 'Drivers Alarms Summary', 'guardprotectionsecurityshield', '#f5b80c', 'D', TIMES, F.mode, F.cpdist],
    ['DriversAlarmsDetails', 'Drivers Alarms Log', 'attentionblacklisterrorproblemwarning', '#f5b80c', 'D', TIMES, F.mode, F.alarmlist],
    ['DriversScores', 'Drivers Scores', 'analyticschartchartsstatistics', '#fbc500', 'D', TIMES, F.month, F.year],
    ['DriversComparaison', 'Drivers Comparison', 'users1', '#fbc500', 'V', TIMES, F.month, F.year],
    ['DriversReportCard', 'Drivers Report Card', 'performance', '#fbc500', 'D', TIMES, F.month, F.year],
    ['DriversBulletin', 'Drivers Bulletin', 'checklistclipboardfilenotebook', '#fbc500', 'V', TIMES, F.month, F.year, F.stperiod],
    ['DrivingScoreBulletin', 'Driving Score Bulletin', 'car_eval', '#fbc500', 'V', TIMES, F.month, F.year, F.stperiod, F.scoresMode],
    ['DriversScoresSummary', 'Drivers Scores Summary', 'pie', '#fbc500', 'D', TIMES, F.month, F.year],
    ['DriversLocation', 'Drivers Last Location', 'exploreeyeviewzoom', '#fbc500', 'D', DAYS],
    ['DriversBadge', 'Drivers Badges', 'vcard', '#f24dab', 'D', DAYS, F.sinfo, F.sphone, F.semail, F.sgroup, F.saddress],
  ]],
  ['Fuel', [
    ['FuelSummary', 'Fuel Summary', 'fuel_summary', TONES.darkGreen, 'V', TIMES, F.stperiod],
    ['FuelDetails', 'Fuel Details', 'fuelpump', TONES.darkGreen, 'V', TIMES, F.stperiod],
    ['FuelLevelGraph', 'Fuel Level Graph', 'fuel_graph', TONES.darkGreen, 'V', TIMES, F.alarmlevel],
    ['FuelUsageGraph', 'Fuel Usage Graph', 'analyticsarrowbarbusinesschartdiagramearnec', TONES.darkGreen, 'V', DAYS],
  ]],
  ['Information', [
    ['Disconnected', 'Disconnected Vehicles', 'disconnected_car', '#cf0404', 'V', TIMES, F.offlinedelay],
    ['FleetStatus', 'Vehicles Status', 'fleet_status', '#4d4d4d', 'P', DAYS],
    ['FleetLocation', 'Localization', 'fleet_location', '#4d4d4d', 'V', TIMES, F.mapmode, F.mapzoom],
    ['GpsEventsLogSummary', 'GPS Summary', 'modem', '#4d4d4d', 'V', DAYS],
    ['GpsEventsLog', 'GPS Log', 'modemplus', '#4d4d4d', 'V', TIMES, F.mode, F.speedunit],
    ['DeactivatedVeh', 'Deactivated Vehicles', 'disabled_car', '#cf0404', 'P', DAYS],
  ]],
  ['Trailers', [
    ['TrailersLocation', 'Trailers Location', 'trailer_location', '#0e90e3', 'T', DAYS, F.attach],
    ['TrailersActivityLog', 'Trailers Activity Log', 'trailer_log', '#0e90e3', 'T', TIMES, F.zonesWithDelay],
    ['TrailersActivitySummary', 'Trailers Activity Summary', 'trailer_summary', '#0e90e3', 'T', TIMES, F.zonesWithDelay],
    ['TrailersAtCustomers', 'Trailers At Customers', 'trailer_location_customer', '#0e90e3', 'T', TIMES, F.attach, F.zonesWithDelay],
  ]],
];

export const REPORT_CATEGORIES = BY_CATEGORY.map(([category]) => category);

export const REPORT_CATALOG: readonly ReportDefinition[] = BY_CATEGORY.flatMap(([category, entries]) =>
  entries.map(([id, labelKey, glyph, color, datasource, hasTimeRange, ...extraFields]) => {
    return { id, className: id, labelKey, category, glyph, color, datasource, hasTimeRange, extraFields };
  }),
);

export const getReportById = (id: string | undefined) => REPORT_CATALOG.find((report) => report.id === id);

/** A schedule names its report as the server does. */
export const getReportByClass = (name: string) => REPORT_CATALOG.find((report) => report.className === name);
