import { NO_RIGHT, refused, type Context } from '../../context';
import { OPERATOR } from '../../world/accounts';
import { clientsOf, type Client } from '../../world/clients';
import { ledgerOf, type BillingDocument, type Books } from './books';

/** What the person who asks sees of the books, and what he may do with them. */
export interface Desk extends Books {
  clients: Client[];
  /** May write documents, and payments for them. */
  bills: boolean;
  /** May handle payments that name no invoice. */
  handlesPayments: boolean;
}

/**
 * Only an account that bills others writes. The operator's sub-users may do the same; a partner's only handle payments
 * that name no invoice.
 */
export function deskOf({ account, session, user, world }: Context): Desk {
  const { documents, payments, banks } = ledgerOf(world);
  const isOperator = account.id === OPERATOR;
  const biller = account.partner || isOperator;
  // A partner who works in a client's account goes on billing that client.
  const writes = biller || (session.partnerId !== 0 && session.partnerId === account.partnerId);
  // Whoever only looks has no customers assigned to him.
  const none = biller && user?.level === 0;
  const seen = (client: Client) =>
    !none && (isOperator || (account.partner ? client.partner : client.id) === account.id);
  return {
    clients: clientsOf(world).filter(seen),
    documents: documents.filter(({ client }) => seen(client)),
    payments: payments.filter(({ client }) => seen(client)),
    banks: banks.filter(({ owner }) => isOperator || owner === account.id),
    bills: writes && (isOperator || !user),
    handlesPayments: writes && !none,
  };
}

type Work<About> = (about: About, context: Context, desk: Desk) => unknown;

/** For what only those may do who bill others. */
export const billing =
  <About>(work: Work<About>): Work<About> =>
  (about, context, desk) =>
    desk.bills ? work(about, context, desk) : NO_RIGHT;

/** With the customer whose id a parameter gives. */
export const onClient = (parameter: string, work: Work<Client>) => (context: Context) => {
  const desk = deskOf(context);
  const client = desk.clients.find(({ id }) => id === Number(context.params[parameter]));
  return client ? work(client, context, desk) : refused('This customer does not exist.');
};

/** Changes a document. */
export const onDocument = (work: Work<BillingDocument>) => (context: Context) => {
  const desk = deskOf(context);
  const document = desk.documents.find(({ id }) => id === Number(context.params.id));
  return document ? billing(work)(document, context, desk) : refused('This document does not exist.');
};
