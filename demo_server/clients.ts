import { refused, type Answers, type Context } from './context';
import { OPERATOR, type Account } from './world/accounts';

/** The accounts that this one looks after. */
export const clientsOf = ({ world, account, user }: Context): Account[] =>
  user || !(account.partner || account.id === OPERATOR)
    ? []
    : world.accounts.filter(({ id, partnerId }) => id !== account.id && (partnerId || OPERATOR) === account.id);

/**
 * Answers for the client that a request names in `client_userid`, as if that client asked; for the signed-in account when
 * it names none or 0. Anybody else's account is refused.
 */
export function forClient(answers: Answers): Answers {
  const scoped = Object.entries(answers).map(([selector, answer]) => [
    selector,
    (context: Context) => {
      const id = Number(context.params.client_userid) || 0;
      if (!id || id === context.account.id) return answer(context);
      const account = clientsOf(context).find((client) => client.id === id);
      return account ? answer(asClient(context, account)) : refused('_NO_RIGHT_');
    },
  ]);
  return Object.fromEntries(scoped);
}

function asClient(context: Context, account: Account): Context {
  const fleet = context.world.fleet(account);
  return {
    ...context,
    account,
    fleet,
    vehicles: fleet.vehicles,
    vehicle: (parameter) => fleet.byIndex.get(Number(context.params[parameter])),
  };
}
