/*
 * Answers the searchable customer list and the partner picker beside it. The list is filtered and
 * sorted first, then cut to a page, and only the customers on that page get their balance worked
 * out. Rows combine the client with its account, its profile and the sub-users of its partner.
 */
import type { Answers, Context } from '../../context';
import { nameOf, placesOf, type Client } from '../../world/clients';
import type { World } from '../../world/world';
import { packageName } from '../articles/catalogue';
import { deskOf } from '../invoicing/desk';
import { statementsOf } from '../invoicing/money';
import { pageOf } from '../page';
import { customersOf } from './customers';
import { accountOf, profileOf } from './profiles';

/** What each number of the list's state filter lets through. */
const STATES: readonly ((client: Client) => boolean)[] = [
  ({ active }) => !active,
  ({ active, locked }) => active && !locked,
  () => true,
  ({ locked }) => locked,
];

function list(context: Context) {
  const { params, world } = context;
  // Without filters both kinds (2), all states (2) and any partner (-1) are shown. A state outside
  // 0 to 3 has no test and matches nothing.
  const [type, state, partner] = [
    Number(params.acctype ?? 2),
    Number(params.enabled ?? 2),
    Number(params.partner ?? -1),
  ];
  // The searched text includes "#" and the id, so "#1002" finds that customer, and "#10" finds it
  // as well.
  const query = params.query?.trim().toLowerCase() ?? '';
  const places = placesOf(world);
  // Fetched once, as its clients, documents and payments are all needed below.
  const desk = deskOf(context);
  const found = customersOf(context, desk)
    .filter(
      (client) =>
        (type === 2 || type === Number(client.corporate)) &&
        STATES[state]?.(client) &&
        (partner === -1 || partner === client.partner) &&
        (!query || `${client.company} ${client.person} ${client.phone} #${client.id}`.toLowerCase().includes(query)),
    )
    .sort((a, b) => (places.get(a) ?? 0) - (places.get(b) ?? 0));
  const { rows, total } = pageOf(context, found);
  const shown = new Set(rows);
  const isShown = (one: { client: Client }) => shown.has(one.client);
  // Narrowed to the shown customers, so the statements need not cover the whole ledger. The set
  // compares client objects, not ids.
  const statementOf = statementsOf({
    documents: desk.documents.filter(isShown),
    payments: desk.payments.filter(isShown),
  });
  return { totalCount: total, rows: rows.map((client) => listedRow(world, client, statementOf(client).balance)) };
}

function listedRow(world: World, client: Client, balance: number) {
  const { managers } = profileOf(world, client);
  // Manager ids are matched as text against these people; an id that is no longer among them
  // simply yields no name.
  const people = world.accounts.find(({ id }) => id === client.partner)?.subUsers ?? [];
  return {
    id: client.id,
    acctype: Number(client.corporate),
    name: client.person,
    cmpname: client.company,
    email: client.email,
    mobile: client.phone,
    balance: String(balance),
    vehicles: client.vehicles,
    subusers: accountOf(world, client)?.subUsers.length ?? 0,
    packageid: client.packageId,
    packagename: packageName(world, client.packageId),
    managers_names: people.flatMap(({ id, name }) => (managers.includes(String(id)) ? [name] : [])).join(', '),
    active: Number(client.active),
    locked: Number(client.locked),
    is_expire: client.until ? 1 : 0,
    expire: client.until && `${client.until} 00:00:00`,
  };
}

/**
 * The partner picker lists the visible customers that are partners themselves, with ids as text.
 */
export const listAnswers: Answers = {
  'plug/customers.Customers/list': list,
  'plug/customers.Customers/partners': (context) => ({
    rows: customersOf(context).flatMap((client) =>
      client.isPartner ? [{ id: String(client.id), name: nameOf(client) }] : [],
    ),
  }),
};
