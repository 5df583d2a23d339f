import { NO_RIGHT, type Context } from '../../context';
import { staffOf } from './staff';

/** Who is asking, as an employee: 0 is the account's main user. */
export const selfOf = ({ user }: Context) => user?.id ?? 0;

export const isAdmin = ({ user }: Context) => !user || user.level >= 3;

/** The employees whose activities this person may see. */
export function seenStaff(context: Context) {
  const staff = staffOf(context);
  if (isAdmin(context)) return staff;
  const self = staff.find(({ id }) => id === selfOf(context));
  return staff.filter(({ id }) => id === self?.id || self?.colleagues.includes(id));
}

/** For what only the organizer's administrators may change. */
export const administering = (answer: (context: Context) => unknown) => (context: Context) =>
  isAdmin(context) ? answer(context) : NO_RIGHT;
