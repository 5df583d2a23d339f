/** What an employee's work of a month comes to: his days as he clocked in, and what he is paid for by the piece. */
import { midnight } from '../../world/clock';
import { customersOf } from '../../world/customers';
import { chance, pick } from '../../world/random';
import type { Fleet } from '../../world/world';
import { TECHNICAL, TECHNICO_COMMERCIAL } from '../organizer/staff';
import { endOf, startOf, type Month } from './months';
import { isPaid, type Worker } from './people';
import { stintsOf } from './punches';

type Names = readonly [english: string, french: string];

/** A job at a customer's: what the installer gets for it, and what the customer pays. */
export interface Job {
  names: Names;
  pay: number;
  price: number;
  customer: string;
  vehicle: string;
  at: number;
}

export interface Work {
  names: Names;
  count: number;
  total: number;
}

const JOBS: readonly (readonly [names: Names, pay: number, price: number])[] = [
  [['Tracker installed', 'Pose de traceur'], 2500, 45_000],
  [['Tracker replaced', 'Remplacement de traceur'], 2000, 30_000],
  [['Fuel probe calibrated', 'Étalonnage de sonde carburant'], 4000, 60_000],
  [['Cameras installed', 'Pose de caméras'], 5000, 120_000],
  [['Repair on site', 'Dépannage sur site'], 1500, 20_000],
  [['Immobiliser fitted', 'Pose de coupe-moteur'], 1500, 25_000],
  [['Tracker removed', 'Dépose de traceur'], 1000, 10_000],
];

const DAYS = {
  day: ['Day worked', 'Journée travaillée'],
  night: ['Night duty', 'Garde de nuit'],
  weekend: ['Weekend duty', 'Permanence du week-end'],
} as const satisfies Record<string, Names>;
const RATES = { day: 1, night: 1.5, weekend: 0.75 };

/** The days of a month, up to now, on which somebody worked: the first coming of each. */
function daysWorked(fleet: Fleet, worker: Worker, month: Month, now: number) {
  const firsts = new Map<number, number>();
  for (const { from } of stintsOf(fleet, worker, startOf(month), endOf(month), now))
    if (!firsts.has(midnight(from))) firsts.set(midnight(from), from);
  return [...firsts.values()];
}

const doesJobs = ({ category, position }: Worker) =>
  (category === TECHNICAL && position.toLowerCase().includes('install')) || category === TECHNICO_COMMERCIAL;

/** The jobs of a month, oldest first; none on a day on which he did not come. */
export function jobsOf(fleet: Fleet, worker: Worker, month: Month, now: number): Job[] {
  const customers = customersOf(fleet);
  if (!doesJobs(worker) || !customers.length) return [];
  return daysWorked(fleet, worker, month, now).flatMap((came) => {
    const at = midnight(came);
    const key = Math.round(at / 3_600_000);
    const count = Math.floor(chance(worker.id, key, 521) * (worker.category === TECHNICAL ? 3.4 : 1.6));
    return Array.from({ length: count }, (_, number): Job => {
      const [names, pay, price] = pick(JOBS, worker.id, key, 522, number);
      const customer = pick(customers, worker.id, key, 523, number);
      const vehicle = pick(customer.vehicles, worker.id, key, 524, number).tag;
      return { names, pay, price, customer: customer.name, vehicle, at };
    });
  });
}

export function worksOf(fleet: Fleet, worker: Worker, month: Month, now: number): Work[] {
  if (!isPaid(worker)) return [];
  const works = new Map<Names, Work>();
  const add = (names: Names, pay: number) => {
    const work = works.get(names) ?? { names, count: 0, total: 0 };
    works.set(names, { names, count: work.count + 1, total: work.total + pay });
  };
  for (const came of daysWorked(fleet, worker, month, now)) {
    const weekday = new Date(came).getDay();
    const kind = weekday % 6 === 0 ? 'weekend' : new Date(came).getHours() >= 18 ? 'night' : 'day';
    add(DAYS[kind], Math.round(worker.daily * RATES[kind]));
  }
  for (const { names, pay } of jobsOf(fleet, worker, month, now)) add(names, pay);
  return [...works.values()].sort((a, b) => b.total - a.total);
}
