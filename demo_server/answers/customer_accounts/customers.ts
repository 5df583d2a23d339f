import { NO_RIGHT, refused, type Context } from '../../context';
import { OPERATOR } from '../../world/accounts';
import type { Client } from '../../world/clients';
import { deskOf } from '../invoicing/desk';

/** Of an operator or a partner. Nobody administers his own account here. */
export const customersOf = (context: Context, { clients } = deskOf(context)) =>
  clients.filter(({ id }) => id !== context.account.id);

/** The operator's people all do; a partner's own people only look. */
const administers = ({ account, manages, user }: Context) =>
  account.id === OPERATOR ? manages : account.partner && !user;

export const administering = (work: (context: Context) => unknown) => (context: Context) =>
  administers(context) ? work(context) : NO_RIGHT;

/** With the customer whose id was sent. */
export const onCustomer = (work: (client: Client, context: Context) => unknown) =>
  administering((context) => {
    const client = customersOf(context).find(({ id }) => id === Number(context.params.id));
    return client ? work(client, context) : refused('This customer does not exist.');
  });
