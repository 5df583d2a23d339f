/** Who works for an account: the organizer, the work tasks and the payroll all speak of these people. */
import { OWNER } from '../../world/accounts';
import { perAccount } from '../../world/kept';
import type { Fleet } from '../../world/world';

/** What an employee mostly does, and the kinds of activities; 0 is for whoever has no role yet. */
export const [NO_ROLE, ADMINISTRATIVE, TECHNICAL, COMMERCIAL, DEVELOPMENT, TRAINING, TECHNICO_COMMERCIAL] = [
  0, 1, 2, 3, 4, 5, 6,
] as const;

export interface Employee {
  /** 0 is the account's main user; a sub-user has the id that he signs in with. */
  id: number;
  fullname: string;
  category: number;
  /** Whose activities he sees, beside his own. */
  colleagues: number[];
  position: string;
  phone: string;
  /** Whether he has a login of his own. */
  signsIn: boolean;
}

type Role = Pick<Employee, 'category' | 'colleagues' | 'position'>;

const role = (category: number, position: string, colleagues: number[] = []): Role => ({
  category,
  position,
  colleagues,
});

/** The roles that the demonstration's sub-users begin with. */
const ROLES: Readonly<Record<number, Role>> = {
  0: role(ADMINISTRATIVE, 'Director'),
  7: role(ADMINISTRATIVE, 'Office assistant', [8, 9]),
  8: role(TECHNICAL, 'Dispatcher', [7, 9, 21, 22, 23]),
  9: role(COMMERCIAL, 'Sales manager', [0, 10, 24, 25]),
  10: role(TECHNICO_COMMERCIAL, 'Account manager', [9]),
  11: role(NO_ROLE, 'Auditor'),
  12: role(TRAINING, 'Driver trainer', [22]),
};

const COLLEAGUES: readonly Employee[] = [
  ['Hervé Tchoumi', TECHNICAL, 'Head of installation', [22, 23]],
  ['Joël Bilong', TECHNICAL, 'Installer', [21]],
  ['Blaise Ebongue', TECHNICAL, 'Installer', [21]],
  ['Sandrine Penda', COMMERCIAL, 'Sales representative', [9]],
  ['Estelle Abena', ADMINISTRATIVE, 'Accountant', []],
  ['Franck Yondo', DEVELOPMENT, 'Software developer', []],
].map(([fullname, category, position, colleagues], index) => ({
  ...role(category as number, position as string, colleagues as number[]),
  id: 21 + index,
  fullname: fullname as string,
  phone: `+23769900102${index + 1}`,
  signsIn: false,
}));

/** Roles by employee, as given since; names and phones are always those of the sub-users. */
const rolesOf = perAccount(() => new Map<number, Pick<Role, 'category' | 'colleagues'>>());

export const setRole = (fleet: Fleet, id: number, given: Pick<Role, 'category' | 'colleagues'>) =>
  rolesOf(fleet).set(id, given);

/** The main user first, then the sub-users, then colleagues without a login. */
export function staffOf({ fleet }: { fleet: Fleet }): Employee[] {
  const { account } = fleet;
  const isOwner = account.id === OWNER;
  const signingIn = [{ id: 0, name: account.company, phone: `+237${account.phone}` }, ...account.subUsers].map(
    ({ id, name, phone }): Employee => ({
      ...{ id, fullname: name, phone, signsIn: true },
      ...((isOwner && ROLES[id]) || role(NO_ROLE, '')),
    }),
  );
  const given = rolesOf(fleet);
  return [...signingIn, ...(isOwner ? COLLEAGUES : [])].map((one) => ({ ...one, ...given.get(one.id) }));
}
