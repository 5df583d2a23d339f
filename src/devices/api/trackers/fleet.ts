/** The trackers of all accounts that the user manages. */
import { number, rows, text, type Row } from '@/core/server/read';

import { isLinked } from '../hotline/gprs';
import { readTrackers, totalOf } from './requests';

export interface FleetDevice {
  /** The vehicle's index. */
  id: number;
  /** Connected now. */
  linked: boolean;
  actived: boolean;
  is_clone: boolean;
  tag: string;
  /** The tracker's serial. */
  gprsid: string;
  dev_type: string;
  dev_model: string;
  smsno: string;
  packageid: string;
  cmpname: string;
}

export interface FleetCustomer {
  /** 0 or less stands for no single account, such as for all of them. */
  id: number;
  name: string;
  /** "cmp" for a company, "per" for a person. */
  cat: string;
}

interface FleetFilter {
  /** -1 for all. */
  customer?: number;
  query?: string;
  /** 1 for active vehicles, 0 for the others, -1 for both. */
  actived?: number;
  start?: number;
  limit?: number;
}

export const listFleetCustomers = async () =>
  rows(await readTrackers('Vehicles', 'customers')).map((row): FleetCustomer => ({
    id: number(row.id),
    name: text(row.name),
    cat: text(row.cat) || 'per',
  }));

export async function listFleetVehicles(filter: FleetFilter = {}) {
  const reply = await readTrackers('Vehicles', 'list', {
    customer: filter.customer ?? -1,
    query: filter.query ?? '',
    actived: filter.actived ?? -1,
    start: filter.start ?? 0,
    limit: filter.limit ?? 200,
    sort: 'tag',
    dir: 'ASC',
  });
  return { rows: rows(reply).map(readDevice), total: totalOf(reply) };
}

const readDevice = (row: Row): FleetDevice => ({
  id: number(row.id),
  linked: isLinked(row.linked),
  actived: number(row.actived) === 1,
  is_clone: number(row.is_clone) === 1,
  tag: text(row.tag),
  gprsid: text(row.gprsid),
  dev_type: text(row.dev_type),
  dev_model: text(row.dev_model),
  smsno: text(row.smsno),
  packageid: text(row.packageid),
  cmpname: text(row.cmpname),
});
