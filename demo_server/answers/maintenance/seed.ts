import { LARGE, OWNER, PARTNER } from '../../world/accounts';
import { dayText } from '../../world/clock';
import type { Vehicle } from '../../world/fleet_types';
import { between, chance, pick } from '../../world/random';
import type { Fleet } from '../../world/world';

/** What a task falls due by, as the wire has it. */
export const [BY_KM, BY_DATE, BY_HOURS] = [0, 1, 2];

interface Category {
  id: number;
  name: string;
}

/** A maintenance task, by the names of the wire. */
export interface Task {
  id: number;
  /** Null for one that came in through an old import. */
  schedule_name: string | null;
  dest_type: number;
  /** A day, "" for the other triggers. */
  date_issue: string;
  odometer_issue: number;
  enghours: number;
  abs_mode: number;
  details: string;
  responsible: string;
  maillist: string;
  sms1: string;
  sms2: string;
  /** "*12|Truck 7|0|North|0*,…": id, name, kilometres, group and whether it is done, of each vehicle. */
  vehlist: string;
  list_id: number;
  closed: boolean;
  report: string;
  created: string;
}

const CATEGORIES = ['Entretien', 'Pneumatiques', 'Documents', 'Contrôles', 'Groupes électrogènes'];

export const seedCategories = ({ account }: Fleet): Category[] =>
  CATEGORIES.slice(0, account.id === OWNER || account.id === LARGE ? undefined : 1).map((name, index) => ({
    id: index + 1,
    name,
  }));

type Seed = Partial<Omit<Task, 'vehlist' | 'created'>> & {
  name: string | null;
  /** Days from today to the due day. */
  due?: number;
  km?: number;
  hours?: number;
  /** How many vehicles, from which place of the fleet on, and how many of them are done. */
  of?: readonly [count: number, from?: number, done?: number];
  /** Days since it was written down. */
  age?: number;
};

/** The first one is due today. */
const OWNERS: readonly Seed[] = [
  {
    name: 'Vidange moteur',
    due: 0,
    of: [3, 0, 1],
    age: 20,
    list_id: 1,
    responsible: 'Pierre Njoya',
    details: 'Huile 15W40 et filtre ; garage Bonabéri, quai 2.',
    maillist: 'p.njoya@fleet.example;garage@bonaberi.example',
    sms1: '+237670001010,690 12 34 56',
  },
  {
    name: 'Visite technique',
    due: -12,
    of: [2, 4],
    age: 60,
    list_id: 4,
    responsible: 'Chantal Mbarga',
    maillist: 'c.mbarga@fleet.example',
    sms1: '+237670001009',
    sms2: '677 45 12 90,699 00 11 22',
  },
  { name: 'Renouveler l’assurance flotte', due: -1, age: 45, list_id: 3, responsible: 'Chantal Mbarga' },
  { name: 'Brake pads, front axle', due: 0, of: [1, 7], age: 9, list_id: 1, responsible: 'Garage Akwa' },
  { name: 'Extincteurs à contrôler', due: 2, of: [6, 10, 4], age: 25, list_id: 4, details: 'Date et plomb de chacun.' },
  { name: 'Licence de transport', due: 5, of: [4, 20], age: 80, list_id: 3, responsible: 'Nadège Owona' },
  { name: null, due: 5, of: [1, 3], age: 3 },
  { name: 'Tyre rotation', due: 7, of: [5, 30], age: 14, list_id: 2, responsible: 'Pierre Njoya' },
  { name: 'Climatisation : recharge de gaz', due: 12, of: [2, 12], age: 4, list_id: 1 },
  { name: 'Carte grise à retirer à la délégation', due: 19, of: [1, 40], age: 11, list_id: 3 },
  { name: 'Annual inspection of the trucks', due: 33, of: [9, 24], age: 30, list_id: 4, responsible: 'Chantal Mbarga' },
  { name: 'Taxe de stationnement, 2e semestre', due: 75, of: [60], age: 15, list_id: 3 },
  { name: 'Courroie de distribution', km: 120_000, abs_mode: 1, of: [3, 15, 1], age: 200, list_id: 1 },
  { name: 'Vidange boîte de vitesses', km: 15_000, of: [2, 26], age: 70, list_id: 1, responsible: 'Garage Akwa' },
  { name: 'Four new tyres', km: 40_000, of: [4, 33, 2], age: 120, list_id: 2 },
  { name: 'Groupe électrogène : révision', hours: 250, of: [1, 2], age: 50, list_id: 5, responsible: 'Pierre Njoya' },
  { name: 'Grue : flexibles hydrauliques', hours: 2000, abs_mode: 1, of: [1, 25], age: 90, list_id: 1 },
  { name: 'Vidange moteur', due: -30, of: [3, 0, 3], age: 60, list_id: 1, closed: true, report: 'Fait à 84 200 km.' },
  { name: 'Replace the windscreen', due: -21, of: [1, 5, 1], age: 28, closed: true, responsible: 'Garage Akwa' },
  { name: 'Pneus arrière', km: 40_000, of: [2, 8, 2], age: 150, list_id: 2, closed: true },
  { name: 'Vignette', due: -50, of: [12, 6], age: 70, list_id: 3, closed: true, responsible: 'Nadège Owona' },
  // The older client lets a task wait for a day that nobody has chosen yet.
  { name: 'Repeindre les portières', dest_type: BY_DATE, of: [2, 50], age: 35, list_id: 1 },
];

const PARTNERS: readonly Seed[] = [
  { name: 'Vidange', due: 9, of: [2], age: 12, list_id: 1 },
  { name: 'Visite technique', due: 40, of: [4], age: 2 },
  { name: 'Tyres', km: 30_000, of: [1, 1], age: 66, closed: true },
];

const MANY = 2000;

/** The line by which the server reminds of the owner's first task. */
export const reminderLine = () => `TASK|DUE_TODAY|${OWNER * 1000 + 1}|${OWNERS[0]!.name}|Échéance aujourd’hui`;

export function seedTasks(fleet: Fleet): Task[] {
  const { account, world } = fleet;
  const seeds: Record<number, () => readonly Seed[]> = {
    [OWNER]: () => OWNERS,
    [PARTNER]: () => PARTNERS,
    [LARGE]: () => Array.from({ length: MANY }, (_, index) => oneOfMany(index)),
  };
  return (seeds[account.id]?.() ?? []).map((seed, index) => {
    const { name, due, km = 0, hours = 0, of: [count, from = 0, done = 0] = [0], age = 0, ...given } = seed;
    const vehicles = fleet.vehicles.slice(from, from + count).map((vehicle, at) => itemOf(fleet, vehicle, at < done));
    return {
      abs_mode: 0,
      details: '',
      responsible: '',
      maillist: '',
      sms1: '',
      sms2: '',
      list_id: 0,
      closed: false,
      report: '',
      ...given,
      id: account.id * 1000 + index + 1,
      schedule_name: name,
      dest_type: given.dest_type ?? (due !== undefined ? BY_DATE : hours ? BY_HOURS : BY_KM),
      date_issue: due === undefined ? '' : dayFrom(world.began, due),
      odometer_issue: km,
      enghours: hours,
      vehlist: vehicles.join(','),
      created: dayFrom(world.began, -age),
    };
  });
}

/** By the calendar: a day of 25 hours would shift all that follow it. */
const dayFrom = (now: number, days: number) => dayText(new Date(now).setDate(new Date(now).getDate() + days));

/** A workshop's own note stands in one vehicle's name, with a comma as people write it. */
const nameOf = ({ vindex, tag }: Vehicle) => (vindex === 103 ? `${tag}, rouge` : tag);

function itemOf({ groups }: Fleet, vehicle: Vehicle, done: boolean) {
  const group = groups.find(({ id }) => id === vehicle.group)?.name ?? '';
  return `*${vehicle.vindex}|${nameOf(vehicle)}|${Math.round(vehicle.odometer)}|${group}|${Number(done)}*`;
}

function oneOfMany(index: number): Seed {
  const { name, list_id, responsible } = pick(OWNERS, index, 1);
  const counter = chance(index, 2) < 0.15;
  const closed = chance(index, 3) < 0.2;
  return {
    name: `${name ?? 'Contrôle'} ${index + 1}`,
    list_id,
    responsible,
    closed,
    ...(counter
      ? { km: 5000 * Math.ceil(between(1, 12, index, 4)) }
      : { due: Math.round(between(-20, 160, index, 5)) }),
    of: [1 + Math.floor(chance(index, 6) * 3), index],
    age: Math.round(between(20, 90, index, 7)),
  };
}
