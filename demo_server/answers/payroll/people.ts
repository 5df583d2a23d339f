/** Whom an account pays and who clocks in: its staff, and in the account that is there for measuring its drivers too. */
import { LARGE, OWNER } from '../../world/accounts';
import { DAY } from '../../world/days';
import { perAccount } from '../../world/kept';
import { between, chance } from '../../world/random';
import type { Fleet } from '../../world/world';
import type { Context } from '../../context';
import {
  ADMINISTRATIVE,
  COMMERCIAL,
  DEVELOPMENT,
  NO_ROLE,
  staffOf,
  TECHNICAL,
  TECHNICO_COMMERCIAL,
  TRAINING,
} from '../organizer/staff';

export interface Worker {
  /** As the organizer knows the employee. */
  id: number;
  /** His place among the account's workers, from 0; his number plate in the files. */
  place: number;
  /** "" for somebody whose record is gone; his punches and payslips are not. */
  fullname: string;
  category: number;
  position: string;
  matricule: string;
  badge: string;
  /** What a day's work earns, in FCFA. */
  daily: number;
  hired: number;
  /** His last day; of who is suspended too. */
  left: number;
  /** He is still on the list, and may not clock in. */
  suspended: boolean;
}

interface Service {
  name: string;
  team: string;
  /** What its people are called in English and in French. */
  category: readonly [string, string];
  daily: number;
}

const OFFICE: Service = { name: 'Administration', team: 'Bureau', category: ['None', 'Aucune'], daily: 8000 };

const SERVICES: Readonly<Record<number, Service>> = {
  [NO_ROLE]: OFFICE,
  [ADMINISTRATIVE]: { ...OFFICE, category: ['Administrative', 'Administratif'], daily: 8500 },
  [TECHNICAL]: {
    name: 'Service technique',
    team: 'Équipe A',
    category: ['Technical', 'Technique'],
    daily: 7500,
  },
  [COMMERCIAL]: { name: 'Ventes', team: 'Douala', category: ['Commercial', 'Commercial'], daily: 9000 },
  [DEVELOPMENT]: { name: 'Informatique', team: '', category: ['Development', 'Développement'], daily: 14_000 },
  [TRAINING]: { name: 'Formation', team: '', category: ['Training', 'Formation'], daily: 9500 },
  [TECHNICO_COMMERCIAL]: {
    name: 'Ventes',
    team: 'Douala',
    daily: 10_000,
    category: ['Technico-commercial', 'Technico-commercial'],
  },
};

export const serviceOf = ({ category }: Pick<Worker, 'category'>) => SERVICES[category] ?? OFFICE;

/** An auditor comes from elsewhere: he is on the list, and nothing is paid to him. */
export const isPaid = ({ category }: Pick<Worker, 'category'>) => category !== NO_ROLE;

const PAID_DRIVERS = 1200;
const FORMER = { id: 15, fullname: '', category: TECHNICAL, position: 'Installer' };

const detailsOf = perAccount(({ account, world }) => (id: number, place: number) => ({
  matricule: `${account.company.replace(/(\S)\S*\s*/g, '$1').toUpperCase()}-${String(place + 1).padStart(4, '0')}`,
  badge: String(Math.round(between(10_000_000, 99_999_999, account.id, id, 501))),
  raise: Math.floor(chance(account.id, id, 502) * 5) * 500,
  hired: world.began - Math.round(between(150, 1400, account.id, id, 503)) * DAY,
}));

/** Everybody who ever worked here. Names and roles are those of today. */
export function workersOf(fleet: Fleet): Worker[] {
  const { account, world } = fleet;
  const drivers = account.id === LARGE ? [...fleet.drivers.values()].slice(0, PAID_DRIVERS) : [];
  const people = [
    // The account's own record is the company, which pays itself no salary.
    ...staffOf({ fleet }).filter(({ id }) => id > 0),
    ...drivers.map(({ id, name }) => ({ id, fullname: name, category: TECHNICAL, position: 'Driver' })),
    ...(account.id === OWNER ? [FORMER] : []),
  ];
  const details = detailsOf(fleet);
  return people.map(({ id, fullname, category, position }, place) => {
    const { raise, ...rest } = details(id, place);
    const suspended = account.subUsers.some((user) => user.id === id && !user.active);
    return {
      id,
      place,
      fullname,
      category,
      position,
      ...rest,
      suspended,
      daily: serviceOf({ category }).daily + raise,
      left: id === FORMER.id ? world.began - 20 * DAY : suspended ? world.began - 75 * DAY : Infinity,
    };
  });
}

/** Whose figures this person may see: everybody's if he manages the account, else his own. */
export const seenWorkers = ({ fleet, manages, user }: Context) =>
  workersOf(fleet).filter(({ id }) => manages || id === user?.id);

export const seenWorker = (context: Context, id: string | undefined) =>
  seenWorkers(context).find((worker) => worker.id === Number(id));
