/** What earned somebody a bonus in a month. Each rule's line is the sum of its items. */
import { customersOf } from '../../world/customers';
import { between, chance, pick } from '../../world/random';
import type { Fleet } from '../../world/world';
import { ADMINISTRATIVE, COMMERCIAL, DEVELOPMENT, TECHNICAL, TECHNICO_COMMERCIAL, TRAINING } from '../organizer/staff';
import { countOf, endOf, startOf, type Month } from './months';
import type { Worker } from './people';
import { jobsOf } from './works';

export interface Item {
  rule: string;
  /** English and French. */
  names: readonly [string, string];
  sublabel: string;
  at: number;
  amount: number;
  /** What the amount is a part of, 0 for a fixed one. */
  base: number;
}

interface Rule {
  key: string;
  categories: readonly number[];
  names: readonly [string, string];
  /** The part of the base that is paid. */
  part: number;
  /** How many customers it concerns in a month, at least and at most. */
  customers: readonly [number, number];
  /** What one of them is worth, from and to. */
  worth: readonly [number, number];
  /** Due on the first, whatever day it is. */
  onTheFirst?: boolean;
}

const SELLERS = [COMMERCIAL, TECHNICO_COMMERCIAL];

const RULES: readonly Rule[] = [
  {
    key: 'commission_recurrent',
    categories: SELLERS,
    part: 0.05,
    onTheFirst: true,
    names: ['Monthly subscription', 'Abonnement mensuel'],
    customers: [3, 8],
    worth: [30_000, 240_000],
  },
  {
    key: 'acquisition',
    categories: SELLERS,
    part: 0.1,
    names: ['New contract', 'Nouveau contrat'],
    customers: [0, 4],
    worth: [90_000, 400_000],
  },
  {
    key: 'recovery',
    categories: [COMMERCIAL, ADMINISTRATIVE],
    part: 0.02,
    names: ['Old debt paid', 'Créance recouvrée'],
    customers: [0, 4],
    worth: [50_000, 700_000],
  },
  {
    key: 'commission_assistant',
    categories: [ADMINISTRATIVE],
    part: 0.01,
    onTheFirst: true,
    names: ['Invoice followed up', 'Suivi de facture'],
    customers: [2, 6],
    worth: [60_000, 300_000],
  },
];

const QUALITY: readonly number[] = [TECHNICAL, TECHNICO_COMMERCIAL, TRAINING, DEVELOPMENT];
const QUALITY_AMOUNT = 10_000;
const JOB_PART = 0.02;

const round = (amount: number, to = 5) => Math.round(amount / to) * to;

function ofRule(fleet: Fleet, worker: Worker, month: Month, rule: Rule, number: number): Item[] {
  const customers = customersOf(fleet);
  const key = countOf(month);
  const [least, most] = rule.customers;
  const count = customers.length ? Math.floor(between(least, most, worker.id, key, 531, number)) : 0;
  return Array.from({ length: count }, (_, index) => {
    const chosen = number * 10 + index;
    const base = round(between(...rule.worth, worker.id, key, 532, chosen), 500);
    return {
      rule: rule.key,
      names: rule.names,
      base,
      amount: round(base * rule.part),
      sublabel: pick(customers, worker.id, key, 533, chosen).name,
      at: startOf(month, rule.onTheFirst ? 1 : 1 + Math.floor(chance(worker.id, key, 534, chosen) * 28)),
    };
  });
}

/** Everything up to now that a rule pays for, in the order of the rules. */
export function itemsOf(fleet: Fleet, worker: Worker, month: Month, now: number): Item[] {
  if (endOf(month) <= worker.hired || startOf(month) > Math.min(now, worker.left)) return [];
  const items = RULES.flatMap((rule, number) =>
    rule.categories.includes(worker.category) ? ofRule(fleet, worker, month, rule, number) : [],
  );
  for (const { names, price, customer, vehicle, at } of jobsOf(fleet, worker, month, now))
    items.push({
      rule: 'works',
      names,
      sublabel: `${customer}, ${vehicle}`,
      at,
      base: price,
      amount: round(price * JOB_PART),
    });
  if (paysQuality(worker) && chance(worker.id, countOf(month), 535) < 0.6)
    items.push({
      rule: 'quality',
      names: ['No complaint', 'Aucune réclamation'],
      sublabel: '',
      base: 0,
      at: startOf(month, 25),
      amount: QUALITY_AMOUNT,
    });
  return items.filter(({ at }) => at <= now);
}

export const sumOf = (items: readonly { amount: number }[]) => items.reduce((sum, { amount }) => sum + amount, 0);

/** In the order in which the rules first occur. */
export function byRule(items: readonly Item[]) {
  const rules = new Map<string, Item[]>();
  for (const item of items) rules.set(item.rule, [...(rules.get(item.rule) ?? []), item]);
  return [...rules];
}

export const paysQuality = ({ category }: Worker) => QUALITY.includes(category);
