import { ask, askOnce } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { askPage } from '@/core/server/plug_ins';
import { fields, number, optionalNumber, optionalText, text, type Row } from '@/core/server/read';
import { confirmed } from '@/core/server/replies';
import { findInPages, type PageAsked } from '@/core/state/pages';

/** What goes back to the server with a change of the shipment. What its record lacks is left out. */
export type ShipmentFields = ReturnType<typeof readShipmentFields>;
const readShipmentFields = fields({
  number: text,
  bookingno: text,
  containerno: text,
  /** The carrying vehicle. */
  vindex: optionalNumber,
  /** The geozone that it is carried to. */
  geoid: optionalNumber,
  /** How long it should take, in days. */
  estimation: optionalNumber,
  /** In kilometres. */
  distance: number,
  originator: optionalText,
});

const ARRIVED = 0;
const ON_ITS_WAY = 1;

export type Shipment = ReturnType<typeof readShipment>;
const readShipment = (row: Row) => ({
  ...readShipmentFields(row),
  id: number(row.id),
  /** The name of the destination. */
  geoname: text(row.geoname),
  /** When it was sent, and when it was last heard of, as the server writes it. */
  date: text(row.date),
  last_update: text(row.last_update),
  /** Its last position; 0 while there is none. */
  lat: number(row.lat),
  lng: number(row.lng),
  /** The server says so once the vehicle has entered the destination. */
  arrived: number(row.status, ON_ITS_WAY) === ARRIVED,
});

const SHIPPING = { plug: 'Shipping', package: 'shipping' };
const SHIPPING_EDIT = { plug: 'ShippingEdit', package: 'shipping' };

export const SHIPPING_PAGES = { size: 500, keyOf: ({ id }: Shipment) => id, whole: true };

/** The newest first. */
export const pageOfShipping = ({ start, limit }: Omit<PageAsked, 'page'>) =>
  askPage({ ...SHIPPING, task: 'list', query: '', start, limit, sort: 'id', dir: 'DESC' }, readShipment);

/** The server has no request for a single shipment. Most that are asked for are among the newest. */
export const findShipment = async (id: number): Promise<Shipment | null> =>
  (await findInPages(pageOfShipping, SHIPPING_PAGES, (shipment) => shipment.id === id)) ?? null;

export const createShipping = async (shipment: ShipmentFields) =>
  void confirmed(await askOnce({ ...SHIPPING_EDIT, task: 'new', ...sent(shipment) }));

export const updateShipping = async (shipment: ShipmentFields & { id: number }) =>
  void confirmed(await ask({ ...SHIPPING_EDIT, task: 'update', id: shipment.id, ...sent(shipment) }));

export const deleteShipping = async (id: number) => void confirmed(await ask({ ...SHIPPING, task: 'delete', id }));

/** The server keeps the rest itself, the status above all. */
const sent = (shipment: ShipmentFields): Fields => ({
  vindex: shipment.vindex,
  number: shipment.number,
  bookingno: shipment.bookingno,
  containerno: shipment.containerno,
  geoid: shipment.geoid,
  estimation: shipment.estimation,
  distance: shipment.distance,
  originator: shipment.originator,
});
