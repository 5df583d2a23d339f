/*
 * Answers the device list and the customer filter above it. The trackers come from
 * `managedTrackers`, are narrowed by state and search text, sorted by registration and cut to one
 * page.
 */
import type { Answers, Context } from '../../context';
import { customerOptions, isConnected, managedTrackers, nameOf, type Tracker } from './managed';

const textsOf = ({ vehicle, type, model, sim }: Tracker) => [vehicle.tag, vehicle.imei, sim, type, model];

function list(context: Context) {
  const { params, now } = context;
  const wanted = (params.query ?? '').trim().toLowerCase();
  // -1 or a missing value lets both states through; 1 keeps the active trackers, 0 those of
  // vehicles that left.
  const state = Number(params.actived ?? -1);
  const found = managedTrackers(context, params.customer)
    .filter(({ active }) => state === -1 || Number(active) === state)
    .filter((tracker) => !wanted || textsOf(tracker).some((text) => text.toLowerCase().includes(wanted)))
    .sort((a, b) => (a.vehicle.tag < b.vehicle.tag ? -1 : Number(a.vehicle.tag > b.vehicle.tag)));
  // A start of 200 with a limit of 100 gives places 200 to 299; without a limit the page has 200
  // rows. `totalCount` is taken before the cut.
  const start = Number(params.start) || 0;
  return {
    totalCount: found.length,
    rows: found.slice(start, start + (Number(params.limit) || 200)).map((tracker) => ({
      id: tracker.vehicle.vindex,
      linked: isConnected(tracker, now),
      actived: Number(tracker.active),
      is_clone: Number(tracker.clone),
      canbus: Number(tracker.model.includes('CAN')),
      immo: Number(tracker.vehicle.immobiliser),
      intervals: 6,
      tag: tracker.vehicle.tag,
      gprsid: tracker.vehicle.imei,
      dev_type: tracker.type,
      dev_model: tracker.model,
      smsno: tracker.sim,
      packageid: tracker.package,
      cmpname: nameOf(tracker.fleet.account),
    })),
  };
}

export const answers: Answers = {
  'plug/Vehicles/customers': (context) => ({ rows: customerOptions(context) }),
  'plug/Vehicles/list': list,
};
