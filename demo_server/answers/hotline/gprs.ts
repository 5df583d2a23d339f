/** Trackers with their SIM cards, for the data-usage analyser and the connection charts. */
import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { HOUR, lastHeard } from '../../world/days';
import { fullRecord } from '../../world/records';
import { chance, pick } from '../../world/random';
import { DONE } from '../messaging/records';
import { CARRIERS, customerOptions, isConnected, managedTrackers, nameOf, type Tracker } from '../trackers/managed';
import { simOf } from './sims';

/**
 * These two values of the period are codes and not hours; a negative period asks for all trackers.
 */
const CONNECTED = 1;
const OFFLINE = 0;

/** Whether a tracker is one of those asked for; from 6 on, a period is the least number of hours without a connection. */
function isOf(period: number, tracker: Tracker, now: number) {
  // A period of 6 keeps a tracker that has been silent for 6 hours and drops one silent for 5.
  // Offline uses a least time of 0, so any tracker without a connection passes.
  if (period < 0) return true;
  if (period === CONNECTED) return isConnected(tracker, now);
  return (
    !isConnected(tracker, now) && now - lastHeard(tracker.vehicle, now) >= (period === OFFLINE ? 0 : period * HOUR)
  );
}

function row(tracker: Tracker, now: number) {
  const { fleet, vehicle, model, sim, carrier } = tracker;
  const record = fullRecord(fleet, vehicle, now);
  // A tracker that never had a fix has no position to tell.
  const live = 'pw' in record ? record : undefined;
  // Each trait is drawn with the vindex and a number of its own (111, 112, 113), so a new trait
  // needs an unused number to stay independent of the others. Vehicles with cameras never sleep
  // and report at the fixed interval of 10.
  const sleeps = !vehicle.cameras && chance(vehicle.vindex, 111) < 0.15;
  return {
    id: vehicle.vindex,
    tag: vehicle.tag,
    cmpname: nameOf(fleet.account),
    gprsid: vehicle.imei,
    dev_type: model,
    smsno: sim,
    carrier: CARRIERS[carrier],
    carrier_code: carrier,
    linked: isConnected(tracker, now),
    last_connect: live?.dt ?? '',
    update: live?.dt ?? '',
    location: live?.loc ?? '',
    speed: live?.spe ?? 0,
    battv: live?.pw.vbatt ?? 0,
    intervals: vehicle.cameras ? 10 : pick([30, 30, 60, 120], vehicle.vindex, 112),
    s_mode: Number(sleeps),
    s_start: sleeps ? 20 : '',
    s_end: sleeps ? 5 : '',
    inputs: live ? `IN1:${live.pw.acc} IN2:${live.pw.in1}` : '',
    outputs: vehicle.outputs
      .slice(0, 2)
      .map((on, index) => `OUT${index + 1}:${on}`)
      .join(' '),
    maintenance: Number(chance(vehicle.vindex, 113) < 0.03),
    ...simOf(tracker, now),
  };
}

function list(context: Context) {
  const { params, now } = context;
  const { customer, period = '-1', carrier_code: carrier = '-1', start = '0', limit = '200' } = params;
  // An empty query skips the search altogether.
  const query = params.query?.trim().toLowerCase() ?? '';
  const found = managedTrackers(context, customer).filter(
    (tracker) =>
      tracker.active &&
      isOf(Number(period), tracker, now) &&
      (carrier === '-1' || tracker.carrier === carrier) &&
      (!query || searched(tracker).some((text) => text.toLowerCase().includes(query))),
  );
  // Sorted before the page is cut, since otherwise pages would not follow each other by tag. The
  // filter made a new array, so the managed list keeps its order.
  found.sort((a, b) => (a.vehicle.tag < b.vehicle.tag ? -1 : 1));
  // A start of 200 with a limit of 200 gives the 201st to the 400th tracker. The total counts all
  // that were found, and only those on the page have their full record worked out.
  const page = found.slice(Number(start), Number(start) + Number(limit));
  return { totalCount: found.length, rows: page.map((tracker) => row(tracker, now)) };
}

const searched = ({ vehicle, sim, fleet }: Tracker) => [vehicle.tag, vehicle.imei, sim, nameOf(fleet.account)];

export const customers = (context: Context) => {
  // An empty query is part of every name, so all customers are listed.
  const query = context.params.query?.trim().toLowerCase() ?? '';
  return { rows: customerOptions(context).filter(({ name }) => name.toLowerCase().includes(query)) };
};

export const gprsAnswers: Answers = {
  'plug/GprsViewer/list': list,
  'plug/GprsViewer/customers': customers,
  'plug/GprsChart/list': list,
  'plug/GprsChart/customers': customers,
  'plug/GprsViewer/quicklocation': (context) => {
    if (!context.manages) return NO_RIGHT;
    // A customer id that is missing, zero or unreadable gives an empty list and so a refusal. The
    // customer must be named here, unlike in the list above.
    const asked = Number(context.params.customerid) > 0 ? managedTrackers(context, context.params.customerid) : [];
    return asked.some(({ active }) => active) ? DONE : refused('This customer has no active tracker.');
  },
};
