import { NO_RIGHT, type Context } from '../../context';
import { OPERATOR } from '../../world/accounts';

type Answer = (context: Context) => unknown;

const isStaff = ({ account, manages }: Context) => manages && (account.id === OPERATOR || account.partner);

/** The codes are dialled at the desk of the operator and of its partners: nobody else says what came of them. */
export const atDesk = (answer: Answer) => (context: Context) => (isStaff(context) ? answer(context) : NO_RIGHT);

/** For what everybody's cards depend on; a partner leaves that to no sub-user. */
export const changing = (answer: Answer) =>
  atDesk((context) => (context.account.id === OPERATOR || !context.user ? answer(context) : NO_RIGHT));
