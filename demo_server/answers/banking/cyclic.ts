/** What each of a customer's devices is billed, as the subscriptions on its invoices are made up of it. */
import { type Answers, type Context } from '../../context';
import { dateText, dayText } from '../../world/clock';
import { mobileOf, vehiclesOf, type Client } from '../../world/clients';
import { DAY, HOUR, lastHeard } from '../../world/days';
import { between, chance, pick } from '../../world/random';
import { onClient } from '../invoicing/desk';
import { CATALOGUE } from '../invoicing/catalogue';
import { fuelVehicles } from '../invoicing/seed';
import { pageOf } from '../page';
import { managedTrackers } from '../trackers/managed';

/**
 * Both sources of devices are brought to this form, so the answer needn't know whether they were
 * made up.
 */
interface Device {
  id: number;
  tag: string;
  model: string;
  camera: boolean;
  active: boolean;
  heard: number;
  smsno: string;
  gprsid: string;
}

/** The trackers of an account that signs in are those of its vehicles; other customers' are made up. */
function devicesOf(context: Context, client: Client): Device[] {
  const { now, world } = context;
  if (!world.accounts.some(({ id }) => id === client.id)) return madeUp(client, now);
  return managedTrackers(context, client.id).map(({ active, model, sim, vehicle }) => ({
    id: vehicle.vindex,
    tag: vehicle.tag,
    model,
    active,
    smsno: sim,
    gprsid: vehicle.imei,
    camera: vehicle.cameras > 0,
    heard: lastHeard(vehicle, now),
  }));
}

function madeUp({ active, id: client, vehicles }: Client, now: number): Device[] {
  // A customer whose id divides by 5 gets one device more than its vehicles. With id 10 and 6
  // vehicles, 7 are asked for, and the one at index 6 fails the test `index < vehicles` and is
  // inactive.
  const gone = client % 5 === 0 ? 1 : 0;
  return vehiclesOf(client, vehicles + gone).map(({ id, tag }, index) => {
    const isActive = active && index < vehicles;
    // A silence of 0 makes heard equal to now, which is what the answer shows as connected. Other
    // active devices were last heard some hours ago, inactive ones 90 days ago.
    const silent = isActive ? (chance(id, 671) < 0.85 ? 0 : between(1, 60, id, 672) * HOUR) : 90 * DAY;
    return {
      id,
      tag,
      active: isActive,
      camera: chance(id, 673) < 0.1,
      heard: now - silent,
      model: pick(['TX-12', 'TX-12', 'TX-40 CAN', 'PT-3'], id, 676),
      smsno: mobileOf(id),
      gprsid: `86${Math.round(between(1_000_000_000_000, 9_999_999_999_999, id, 678))}`,
    };
  });
}

export const cyclicAnswers: Answers = {
  'plug/CyclicSettings/list': onClient('customer', (client, context, { documents }) => {
    // This takes the last in the documents' own order, so last_bill relies on them standing oldest
    // first.
    const lastBill = documents.findLast((one) => one.client === client && one.autogen && one.valid);
    const withFuel = fuelVehicles(client);
    // The index does two things: it settles which devices pay for fuel tracking, and it sets each
    // creation day three days after the one before, but not past now.
    const rows = devicesOf(context, client).map((device, index) => {
      // The first withFuel devices pay for fuel on top of tracking: with 2, those at index 0 and
      // 1.
      const monthly = CATALOGUE.tracking.price + (index < withFuel ? CATALOGUE.fuelTracking.price : 0);
      // A period of 0 for an inactive device also brings its subscription price to 0 and leaves
      // last_bill empty. An active one with a period of 3 pays three times the monthly price.
      const period = device.active ? client.billPeriod : 0;
      return {
        id: device.id,
        tag: device.tag,
        model: device.model,
        smsno: device.smsno,
        gprsid: device.gprsid,
        camera: Number(device.camera),
        actived: Number(device.active),
        connected: Number(device.active && device.heard === context.now),
        last_connect: device.heard ? dateText(device.heard) : '',
        dcreated: dayText(Math.min(client.since + index * 3 * DAY, context.now)),
        subscription_price: monthly * period,
        bill_period: period,
        article_price: (device.camera ? CATALOGUE.camera : CATALOGUE.tracker).price,
        last_bill: period && lastBill ? dayText(lastBill.at) : '',
      };
    });
    return pageOf(context, rows);
  }),
};
