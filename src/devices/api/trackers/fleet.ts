/** The trackers of all accounts that the user manages. */
import { fields, isOne, number, rows, text } from '@/core/server/read';

import { isLinked } from '../hotline/gprs';
import { readTrackers, totalOf } from './requests';

export type FleetDevice = ReturnType<typeof readDevice>;
const readDevice = fields({
  /** The vehicle's index. */
  id: number,
  /** Connected now. */
  linked: isLinked,
  actived: isOne,
  is_clone: isOne,
  tag: text,
  /** The tracker's serial. */
  gprsid: text,
  dev_type: text,
  dev_model: text,
  smsno: text,
  packageid: text,
  cmpname: text,
});

const readCustomer = fields({
  /** 0 or less stands for no single account, such as for all of them. */
  id: number,
  name: text,
  /** "cmp" for a company, "per" for a person. */
  cat: (value) => text(value) || 'per',
});

interface FleetFilter {
  /** -1 for all. */
  customer?: number;
  query?: string;
  /** 1 for active vehicles, 0 for the others, -1 for both. */
  actived?: number;
  start?: number;
  limit?: number;
}

export const listFleetCustomers = async () => rows(await readTrackers('Vehicles', 'customers')).map(readCustomer);

export async function listFleetVehicles(filter: FleetFilter = {}) {
  const { limit = 200 } = filter;
  const reply = await readTrackers('Vehicles', 'list', {
    customer: filter.customer ?? -1,
    query: filter.query ?? '',
    actived: filter.actived ?? -1,
    start: filter.start ?? 0,
    limit,
    sort: 'tag',
    dir: 'ASC',
  });
  return { rows: rows(reply).map(readDevice), total: totalOf(reply, limit) };
}
