/** Who works for an account: the organizer, the work tasks and the payroll all speak of these people. */
import { OPERATOR, OWNER, PARTNER } from '../../world/accounts';
import { perAccount } from '../../world/kept';
import type { Fleet, World } from '../../world/world';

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

/** Colleagues without a login; the first has this id, and the others follow. */
const colleagues = (firstId: number, people: readonly (readonly [fullname: string, role: Role])[]) =>
  people.map(([fullname, has], index): Employee => {
    const id = firstId + index;
    return { ...has, id, fullname, phone: `+2376990010${id}`, signsIn: false };
  });

const COLLEAGUES: Readonly<Record<number, readonly Employee[]>> = {
  [OWNER]: colleagues(21, [
    ['Hervé Tchoumi', role(TECHNICAL, 'Head of installation', [22, 23])],
    ['Joël Bilong', role(TECHNICAL, 'Installer', [21])],
    ['Blaise Ebongue', role(TECHNICAL, 'Installer', [21])],
    ['Sandrine Penda', role(COMMERCIAL, 'Sales representative', [9])],
    ['Estelle Abena', role(ADMINISTRATIVE, 'Accountant')],
    ['Franck Yondo', role(DEVELOPMENT, 'Software developer')],
  ]),
  [PARTNER]: colleagues(31, [
    ['Carine Eyenga', role(COMMERCIAL, 'Sales representative')],
    ['Achille Ndoumbe', role(TECHNICAL, 'Installer')],
    ['Mireille Fotso', role(ADMINISTRATIVE, 'Accountant')],
  ]),
  [OPERATOR]: colleagues(41, [
    ['Serge Atangana', role(COMMERCIAL, 'Partner manager')],
    ['Nadine Mballa', role(ADMINISTRATIVE, 'Accountant')],
    ['Yannick Essomba', role(DEVELOPMENT, 'Software developer')],
    ['Patrice Ngono', role(TECHNICAL, 'Installer')],
  ]),
};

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
      id,
      fullname: name,
      phone,
      signsIn: true,
      ...((isOwner && ROLES[id]) || role(NO_ROLE, '')),
    }),
  );
  const given = rolesOf(fleet);
  return [...signingIn, ...(COLLEAGUES[account.id] ?? [])].map((one) => ({ ...one, ...given.get(one.id) }));
}

/** Without the main user. Nobody is known of an account that only stands in the books. */
export function colleaguesIn(world: World, accountId: number): Employee[] {
  const account = world.accounts.find(({ id }) => id === accountId);
  return account ? staffOf({ fleet: world.fleet(account) }).filter(({ id }) => id > 0) : [];
}
