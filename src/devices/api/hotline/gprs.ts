/** Trackers with their SIM cards: what they use of their data, and when they were heard last. */
import { number, rows, text, type Row } from '@/core/server/read';

import { fetchCustomers, readHotline, totalOf, unlessNone, writeHotline } from './requests';

export interface GprsDevice {
  id: number;
  /** Data used and allowed, in megabytes; an allowance of 0 is none. */
  gprs_vol: number;
  gprs_limit: number;
  speed: number;
  /** Volts; 0 when it is not told. */
  battv: number;
  /** Seconds between two reports; 0 when it is not told. */
  intervals: number;
  /** Connected now. */
  linked: boolean;
  tag: string;
  cmpname: string;
  gprsid: string;
  dev_type: string;
  smsno: string;
  carrier: string;
  carrier_code: string;
  imsi: string;
  /** Dates of the last connection and of the last position. */
  last_connect: string;
  update: string;
  location: string;
  s_mode: boolean;
  s_start: string;
  s_end: string;
  inputs: string;
  outputs: string;
  maintenance: boolean;
  prepaid: boolean;
  has_prepaid: boolean;
  script_name: string;
  last_prepaid: string;
  last_prepaid_amount: string;
  airtime_retry: number;
}

export interface GprsFilter {
  /** -1 for all. */
  customer?: number;
  /** A value of `GPRS_PERIODS`. */
  period?: number;
  query?: string;
  start?: number;
  limit?: number;
  carrierCode?: number | string;
}

/** What the analyser can be narrowed to. Labels are texts for `t`; values from 6 on are hours without a connection. */
export const GPRS_PERIODS = [
  { value: -1, label: 'Devices Status' },
  { value: 1, label: 'Devices Connected' },
  { value: 0, label: 'Offline' },
  { value: 6, label: 'Offline since 6H' },
  { value: 24, label: 'Offline since 24H' },
  { value: 48, label: 'Offline since 48H' },
  { value: 72, label: 'Offline since 72H' },
  { value: 168, label: 'Offline since 1 week' },
  { value: 720, label: 'Offline since 1 month' },
  { value: 1440, label: 'Offline since 2 months' },
  { value: 2160, label: 'Offline since 3 months' },
] as const;

export const listGprsDevices = (filter: GprsFilter = {}) => fetchDevices('GprsViewer', filter);
export const listChartDevices = (filter: GprsFilter = {}) => fetchDevices('GprsChart', filter);
export const listGprsCustomers = (query = '') => fetchCustomers('GprsViewer', query);

/** Has the server send the customer's trackers a request for their position by SMS. */
export const requestQuickLocation = (customerid: number) => writeHotline('GprsViewer', 'quicklocation', { customerid });

async function fetchDevices(plug: string, filter: GprsFilter) {
  const reply = await readHotline(plug, 'list', {
    customer: filter.customer ?? -1,
    period: filter.period ?? -1,
    query: filter.query ?? '',
    start: filter.start || 0,
    limit: filter.limit || 200,
    carrier_code: filter.carrierCode || -1,
    sort: 'tag',
    dir: 'ASC',
  });
  const devices = rows(reply).map(readDevice);
  return { rows: devices, total: totalOf(reply, devices.length) };
}

const readDevice = (row: Row): GprsDevice => ({
  id: number(row.id),
  gprs_vol: number(row.gprs_vol),
  gprs_limit: number(row.gprs_limit),
  speed: number(row.speed),
  battv: number(row.battv),
  intervals: number(row.intervals),
  linked: isLinked(row.linked),
  tag: text(row.tag),
  cmpname: text(row.cmpname),
  gprsid: text(row.gprsid),
  dev_type: text(row.dev_type),
  smsno: text(row.smsno),
  carrier: text(row.carrier),
  carrier_code: text(row.carrier_code),
  imsi: text(row.imsi),
  last_connect: text(row.last_connect),
  update: text(row.update),
  location: text(row.location),
  s_mode: unlessNone(row.s_mode) !== '',
  s_start: text(row.s_start),
  s_end: text(row.s_end),
  inputs: text(row.inputs),
  outputs: text(row.outputs),
  maintenance: row.maintenance === 1,
  prepaid: row.prepaid === 1,
  has_prepaid: row.has_prepaid === 1,
  script_name: text(row.script_name),
  last_prepaid: text(row.last_prepaid),
  last_prepaid_amount: text(row.last_prepaid_amount),
  airtime_retry: number(row.airtime_retry),
});

/** The text "1" stands for something else here. */
export const isLinked = (value: unknown) => value === true || value === 'true' || value === 1;
