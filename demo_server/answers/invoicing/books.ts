import type { Context } from '../../context';
import { OPERATOR } from '../../world/accounts';
import { clientsOf, type Client } from '../../world/clients';
import { perWorld } from '../../world/kept';
import type { World } from '../../world/world';
import { balanceOf } from './money';
import type { Books } from './records';
import { seedBooks } from './seed';

export * from './records';

/** What the person who asks sees of the books, and what he may do with them. */
export interface Desk extends Books {
  clients: Client[];
  /** May write documents, and payments for them. */
  bills: boolean;
  /** May handle payments that name no invoice. */
  handlesPayments: boolean;
}

export const ledgerOf = perWorld((world: World): Books => seedBooks(world));

/** Only an account that bills others writes; its sub-users handle payments that name no invoice. */
export function booksOf({ account, session, user, world }: Context): Desk {
  const { documents, payments, banks } = ledgerOf(world);
  const biller = account.partner || account.id === OPERATOR;
  // A partner who works in a client's account goes on billing that client.
  const writes = biller || (session.partnerId !== 0 && session.partnerId === account.partnerId);
  // Whoever only looks has no customers assigned to him.
  const none = biller && user?.level === 0;
  const seen = (client: Client) =>
    !none && (account.id === OPERATOR || (account.partner ? client.partner : client.id) === account.id);
  return {
    clients: clientsOf(world).filter(seen),
    documents: documents.filter(({ client }) => seen(client)),
    payments: payments.filter(({ client }) => seen(client)),
    banks: banks.filter(({ owner }) => account.id === OPERATOR || owner === account.id),
    bills: writes && !user,
    handlesPayments: writes && !none,
  };
}

/** What somebody owes who stands in the books; undefined for everybody else. */
export function owedBy(world: World, id: number): number | undefined {
  const client = clientsOf(world).find((one) => one.id === id);
  return client && balanceOf(ledgerOf(world), client);
}
