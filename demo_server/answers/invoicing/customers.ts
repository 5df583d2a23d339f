import type { Answers, Context } from '../../context';
import { OPERATOR } from '../../world/accounts';
import { dayText } from '../../world/clock';
import { clientsOf, nameOf, placesOf, type Client } from '../../world/clients';
import { DAY, lastHeard } from '../../world/days';
import { packageName } from '../articles/catalogue';
import { pageOf } from '../page';
import { countryName } from '../parameters';
import { INVOICE } from './books';
import { deskOf } from './desk';
import { statementsOf, type Statement } from './money';

/** An invoice counts as new for so long. */
const NEW = 10 * DAY;

function list(context: Context) {
  const { now, params, world } = context;
  const desk = deskOf(context);
  const statementOf = statementsOf(desk);
  const isNew = new Map<Client, number>();
  for (const { at, client, type, valid } of desk.documents)
    if (at > now - NEW && type === INVOICE && valid) isNew.set(client, (isNew.get(client) ?? 0) + 1);
  const query = params.query?.trim().toLowerCase() ?? '';
  const is = (name: string, value: number, all = -1) =>
    params[name] === undefined || Number(params[name]) === all || Number(params[name]) === value;
  const found = desk.clients.filter(
    (client) =>
      is('acctype', Number(client.corporate), 2) &&
      is('partner', client.partner) &&
      is('active', Number(client.active)) &&
      (!Number(params.tovalid) || statementOf(client).toValidate) &&
      (!Number(params.isnew) || isNew.has(client)) &&
      (!Number(params.payments) || statementOf(client).pending) &&
      (!query || `${client.company} ${client.person} ${client.phone} #${client.id}`.toLowerCase().includes(query)),
  );
  const order = placesOf(world);
  const turn = params.dir === 'DESC' ? -1 : 1;
  const ahead = (a: Client, b: Client) =>
    (params.sort === 'balance' && statementOf(a).balance - statementOf(b).balance) ||
    (order.get(a) ?? 0) - (order.get(b) ?? 0);
  const { rows, total } = pageOf(
    context,
    found.sort((a, b) => turn * ahead(a, b)),
  );
  return {
    success: true,
    totalCount: total,
    rows: rows.map((client) => ({
      ...rowOf(client, packageName(world, client.packageId), statementOf(client)),
      isnew: isNew.get(client) ?? 0,
      ...(Number(params.socket) ? unitsOf(context, client) : {}),
    })),
  };
}

function rowOf(client: Client, pkgname: string, { balance, documents, last, pending, toValidate }: Statement) {
  return {
    id: client.id,
    acctype: Number(client.corporate),
    name: client.person,
    cmpname: client.company,
    balance,
    active: Number(client.active),
    locked: Number(client.locked),
    is_expire: client.until ? 1 : 0,
    expire: client.until,
    ispartner: Number(client.isPartner),
    packageid: client.packageId,
    pkgname,
    auto_billing: client.billPeriod ? 1 : 0,
    currency: client.currency,
    vat: client.vat,
    vat_reg: client.taxNumber,
    country: countryName(client.country),
    mobile: client.phone,
    email: client.email,
    vehicles: client.vehicles,
    tovalid: toValidate,
    pending,
    totalinv: documents,
    last_invoice: last ? dayText(last) : '',
  };
}

/** How many of its units report now, and how many don't. */
function unitsOf({ now, world }: Context, { id, silent, vehicles }: Client) {
  const account = world.accounts.find((one) => one.id === id);
  if (!account) return { online: vehicles - silent, disabled: silent };
  const online = world.fleet(account).vehicles.filter((vehicle) => lastHeard(vehicle, now) === now).length;
  return { online, disabled: vehicles - online };
}

export const customerAnswers: Answers = {
  'plug/Customers/list': list,
  'plug/Customers/partners': (context) => {
    const { account, world } = context;
    const partners = clientsOf(world).filter(({ id, isPartner }) => isPartner && [id, OPERATOR].includes(account.id));
    return { rows: partners.map((partner) => ({ id: partner.id, name: nameOf(partner) })) };
  },
};
