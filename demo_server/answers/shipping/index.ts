/*
 * Lists, creates, changes and deletes the shipments kept for an account. Listing, updating and
 * deleting start from the shipments whose vehicle the person may see, and the last two work on the
 * kept object itself, so the next list shows the result. Creating and updating share one reader of
 * the sent fields. Status and position are not taken from a request but worked out from the
 * vehicle's movements up to the time of asking.
 */
import { refused, type Answers, type Context } from '../../context';
import { dateText } from '../../world/clock';
import { lastHeard, stateAt } from '../../world/days';
import { zonesOf } from '../../world/zones';
import { DONE, managing } from '../messaging/records';
import { pageOf } from '../page';
import { arrivalOf, shipmentsOf, type Shipment } from './seed';

/** Those whose vehicle this person may see, the newest first. */
const visible = ({ fleet, vehicles }: Context) =>
  shipmentsOf(fleet)
    .filter(({ vindex }) => vehicles.some((vehicle) => vehicle.vindex === vindex))
    .sort((a, b) => b.id - a.id);

/** The platform writes some of its numbers as texts. */
function row({ fleet, now }: Context, shipment: Shipment) {
  // The stored arrival is left out of the row because it may not have been worked out yet;
  // arrivalOf below does that.
  const { sent, arrived: _, distance, ...fields } = shipment;
  const vehicle = fleet.byIndex.get(shipment.vindex);
  const arrived = arrivalOf(fleet, shipment, now);
  // An arrived shipment keeps the time and place of its arrival, even when the vehicle drives on.
  // Before that it follows the vehicle's last report; with no vehicle, or a silentFrom of 0, there
  // is no time and the row gets null and 0, 0.
  const heard = arrived ?? (vehicle && vehicle.silentFrom !== 0 ? lastHeard(vehicle, now) : undefined);
  const [lat, lng] = vehicle && heard ? stateAt(vehicle, heard).spot : [0, 0];
  return {
    ...fields,
    distance: String(distance),
    date: dateText(sent),
    last_update: heard ? dateText(heard) : null,
    lat: lat.toFixed(6),
    lng: lng.toFixed(6),
    status: arrived ? 0 : 1,
  };
}

function list(context: Context) {
  const wanted = (context.params.query ?? '').trim().toLowerCase();
  // An empty query is part of any text, so it lets everything through.
  const found = visible(context).filter((one) =>
    [one.number, one.bookingno, one.containerno, one.geoname].some((text) => text.toLowerCase().includes(wanted)),
  );
  const { rows, ...page } = pageOf(context, found);
  // Rows are built for the requested page alone, which spares the search for arrivals on the
  // others.
  return { ...page, rows: rows.map((one) => row(context, one)) };
}

/** A shipment's fields as they were sent, or why they can't be taken. */
function readFields({ params, vehicle, fleet }: Context) {
  // A failure comes back as a string and success as an object; callers tell them apart with typeof
  // before they store anything.
  const zone = zonesOf(fleet).zones.find(({ id }) => id === Number(params.geoid));
  const carrier = vehicle('vindex');
  if (!params.number?.trim()) return 'A shipment needs a number.';
  if (!carrier) return 'This vehicle no longer belongs to the fleet.';
  if (!zone) return 'The destination has been deleted.';
  return {
    number: params.number.trim(),
    bookingno: params.bookingno ?? '',
    containerno: params.containerno ?? '',
    vindex: carrier.vindex,
    geoid: zone.id,
    geoname: zone.name,
    distance: Number(params.distance) || 0,
    estimation: Number(params.estimation) || 0,
    originator: params.originator ?? '',
  };
}

const onKnown = (work: (context: Context, shipment: Shipment) => unknown) =>
  managing((context) => {
    // Searching among the visible ones gives a shipment on a hidden vehicle the same answer as a
    // deleted one.
    const known = visible(context).find(({ id }) => id === Number(context.params.id));
    return known ? work(context, known) : refused('This shipment has been deleted.');
  });

export const answers: Answers = {
  'plug/Shipping/list': list,
  'plug/Shipping/delete': onKnown(({ fleet }, shipment) => {
    const all = shipmentsOf(fleet);
    // Removal goes by identity, which works because visible filters the kept array without copying
    // its shipments.
    all.splice(all.indexOf(shipment), 1);
    return DONE;
  }),
  'plug/ShippingEdit/new': managing((context) => {
    const fields = readFields(context);
    if (typeof fields === 'string') return refused(fields);
    shipmentsOf(context.fleet).push({ ...fields, id: context.world.nextId(), sent: context.now });
    return DONE;
  }),
  /** The status stays with the platform: it changes once the vehicle enters the destination. */
  'plug/ShippingEdit/update': onKnown((context, shipment) => {
    const fields = readFields(context);
    if (typeof fields === 'string') return refused(fields);
    Object.assign(shipment, fields);
    return DONE;
  }),
};
