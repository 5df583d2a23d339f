/** Trackers with their SIM cards: what they use of their data, and when they were heard last. */
import { fields, isOne, isSet, number, rows, text } from '@/core/server/read';

import { fetchCustomers, readHotline, totalOf, unlessNone, writeHotline } from './requests';

/** The text "1" stands for something else here. */
export const isLinked = (value: unknown) => value === 'true' || isSet(value);

export type GprsDevice = ReturnType<typeof readDevice>;
const readDevice = fields({
  id: number,
  /** Data used and allowed, in megabytes; an allowance of 0 is none. */
  gprs_vol: number,
  gprs_limit: number,
  speed: number,
  /** Volts; 0 when it is not told. */
  battv: number,
  /** Seconds between two reports; 0 when it is not told. */
  intervals: number,
  /** Connected now. */
  linked: isLinked,
  tag: text,
  cmpname: text,
  gprsid: text,
  dev_type: text,
  smsno: text,
  carrier: text,
  carrier_code: text,
  imsi: text,
  /** Dates of the last connection and of the last position. */
  last_connect: text,
  update: text,
  location: text,
  s_mode: (value) => unlessNone(value) !== '',
  s_start: text,
  s_end: text,
  inputs: text,
  outputs: text,
  maintenance: isOne,
  prepaid: isOne,
  has_prepaid: isOne,
  script_name: text,
  last_prepaid: text,
  last_prepaid_amount: text,
  airtime_retry: number,
});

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
  const limit = filter.limit || 200;
  const reply = await readHotline(plug, 'list', {
    customer: filter.customer ?? -1,
    period: filter.period ?? -1,
    query: filter.query ?? '',
    start: filter.start || 0,
    limit,
    carrier_code: filter.carrierCode || -1,
    sort: 'tag',
    dir: 'ASC',
  });
  const devices = rows(reply).map(readDevice);
  return { rows: devices, total: totalOf(reply, devices.length < limit ? devices.length : undefined) };
}
