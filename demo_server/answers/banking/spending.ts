/*
 * Invents the money that two companies moved since their books began, so that their bank ledgers
 * show more than customers' payments. Each company gets monthly bills and salaries from its two
 * bank accounts, and weekly errands from its mobile and cash purses, whose surplus goes to the
 * main bank. Amounts and days are drawn with keys such as owner, month, week and turn.
 * `seedMovements` joins both kinds, sorts them by time and only then numbers them. The payments
 * must already be in the ledger, because the deposits are worked out from them.
 */
import { OPERATOR, PARTNER } from '../../world/accounts';
import { dayText, midnight } from '../../world/clock';
import { HOUR } from '../../world/days';
import { between, chance, pick } from '../../world/random';
import type { World } from '../../world/world';
import { PURSES } from '../invoicing/banks';
import { APPLIED, ledgerOf } from '../invoicing/books';
import { colleaguesIn, type Employee } from '../organizer/staff';
import type { Movement } from './movements';

type Purse = (typeof COMPANIES)[number];

/** The operator's sums are larger than the partner's. */
const COMPANIES = [
  { ...PURSES[PARTNER], owner: PARTNER, scale: 1 },
  { ...PURSES[OPERATOR], owner: OPERATOR, scale: 5.4 },
];

/** Several purposes take turns. */
type Bill = readonly [
  bank: 'main' | 'second',
  day: number,
  label: string,
  purposes: string,
  amount: number,
  everyMonths?: number,
];

/** What comes every month, in FCFA. */
// prettier-ignore
const BILLS: readonly Bill[] = [
  ['main', 2, 'Frais bancaires', 'Frais de compte', 18_500],
  ['main', 5, 'SCI Les Manguiers', 'Loyer du siège, Akwa', 850_000],
  ['main', 9, 'Cargo Express Asie', 'Achat de boîtiers GPS|Achat de caméras embarquées|Achat de sondes de réservoir', 7_400_000],
  ['main', 15, 'Trésor public', 'TVA et acompte d’impôt sur les sociétés', 4_150_000],
  ['main', 15, 'CNPS', 'Cotisations CNPS du personnel', 640_000],
  ['main', 20, 'Assurances Lobe', 'Assurance des véhicules de service', 930_000, 3],
  ['main', 26, 'Virement groupé', 'Salaires des techniciens', 4_900_000],
  ['second', 4, 'Lagune Mobile', 'Forfait data des cartes SIM', 1_950_000],
  ['second', 11, 'Transit du Wouri', 'Acconage, port de Douala', 520_000],
  ['second', 17, 'Électricité Sadi', 'Fournisseur de relais et de câbles|Fournisseur de batteries', 1_240_000],
  ['second', 23, 'Hébergement Balafon', 'Règlement facture des serveurs', 1_150_000],
];

type Errand = readonly [bank: 'mobile' | 'cash', purpose: string, from: number, to: number];

/** What somebody is given money for, several times a week. */
// prettier-ignore
const ERRANDS: readonly Errand[] = [
  ['cash', 'Carburant du pick-up de service', 20_000, 60_000],
  ['cash', 'Carburant du pick-up de service', 20_000, 60_000],
  ['cash', 'Taxi vers un client', 2000, 8000],
  ['cash', 'Mission à Kribi, deux jours', 45_000, 90_000],
  ['cash', 'Mission à Yaoundé', 60_000, 140_000],
  ['cash', 'Repas de l’équipe d’installation', 6000, 18_000],
  ['cash', 'Pharmacie', 4000, 15_000],
  ['cash', 'Colis par le car de Bafoussam', 3000, 9000],
  ['cash', 'Achat d’outillage', 12_000, 70_000],
  ['cash', 'Vidange d’un véhicule de service', 20_000, 45_000],
  ['cash', 'Pneu crevé, réparation', 3000, 9000],
  ['cash', 'Clés du bureau', 2500, 6000],
  ['mobile', 'Crédit téléphonique des techniciens', 10_000, 40_000],
  ['mobile', 'Avance sur salaire', 20_000, 75_000],
  ['mobile', 'Motivation, installation de nuit', 5000, 20_000],
  ['mobile', 'Transport d’un technicien', 3000, 12_000],
];
/**
 * Also sets the hours: turns 0 to 8 start at 8:00 to 16:00, so more errands would run into the
 * evening.
 */
const ERRANDS_A_WEEK = 9;

/** What leaves them at the end of a week. */
const DEPOSITS = { mobile: 'Retrait Mobile Money vers la banque', cash: 'Versement des espèces' };

const FIRST_ID = 700_000;

/** As long as the books reach back. */
export function seedMovements(world: World): Movement[] {
  // Takes the first document as the earliest, so the ledger's documents must be in order of time.
  // Without documents it is the moment when the world began.
  const since = ledgerOf(world).documents[0]?.at ?? world.began;
  const movements = COMPANIES.flatMap((purse) => {
    const people = colleaguesIn(world, purse.owner);
    return [...monthlyBills(world.began, since, purse, people), ...weeklyCash(world, since, purse, people)];
  });
  movements.sort((a, b) => a.at - b.at);
  // Replaces the id 0 that `spent` gives. Numbered after sorting, the ids rise with time across
  // both companies.
  return movements.map((movement, index) => ({ ...movement, id: FIRST_ID + index }));
}

/**
 * A movement to the outside world, rounded to the nearest 500: 12 340 becomes 12 500. Callers that
 * pay into a bank override `to`.
 */
const spent = (from: number, at: number, amount: number, label: string, description: string): Movement => ({
  id: 0,
  from,
  to: 0,
  at,
  label,
  description,
  valueDay: '',
  amount: Math.round(amount / 500) * 500,
});

/**
 * Goes month by month from the start of the month in which the books begin, so the first bills may
 * lie a few days before `since`.
 */
function monthlyBills(now: number, since: number, purse: Purse, people: readonly Employee[]): Movement[] {
  const { owner, scale } = purse;
  const first = new Date(since);
  const bills: Movement[] = [];
  // `Date` carries surplus months into the next year: from November, month 3 is February.
  const startOf = (month: number) => new Date(first.getFullYear(), first.getMonth() + month, 1).getTime();
  for (let month = 0; startOf(month) < now; month++) {
    const pay = (bank: number, day: number, amount: number, label: string, purpose: string) => {
      // Days count from 1 in the table and from 0 here: day 5 is four days after the first, at
      // 9:00. The bank's value day is the day after.
      const at = midnight(startOf(month), day - 1) + 9 * HOUR;
      bills.push({ ...spent(bank, at, amount, label, purpose), valueDay: dayText(midnight(at, 1)) });
    };
    for (const [bank, day, label, purposes, amount, every = 1] of BILLS) {
      const choice = purposes.split('|');
      // The amount is among the keys because two bills share day 15; without it both would vary by
      // the same factor.
      const size = scale * between(0.8, 1.2, owner, month, day, amount);
      // Insurance with `every` 3 falls in months 0, 3 and 6. Purposes rotate with the month: of
      // three, month 4 takes the second, as 4 % 3 is 1.
      if (month % every === 0) pay(purse[bank], day, amount * size, label, choice[month % choice.length] ?? '');
    }
    for (const { fullname, id } of people)
      pay(purse.main, 26, 220_000 + (id % 5) * 60_000, fullname, 'Salaire du mois');
  }
  // The last month is built whole, so what lies at or after `now` is dropped here.
  return bills.filter(({ at }) => at < now);
}

/** Small sums from Monday to Friday; on Saturday evening what came in and is left over goes to the bank. */
function weeklyCash(world: World, since: number, purse: Purse, people: readonly Employee[]): Movement[] {
  const movements: Movement[] = [];
  const accountant = people.find(({ position }) => position === 'Accountant')?.fullname ?? '';
  // `getDay` is 0 on Sunday, so this goes back to the Sunday on or before the start: from a
  // Wednesday, three days.
  const first = midnight(since, -new Date(since).getDay());
  for (let week = 0; midnight(first, week * 7) < world.began; week++) {
    const [sunday, next] = [midnight(first, week * 7), midnight(first, week * 7 + 7)];
    // Keeps owners and weeks apart as long as there are fewer than 1000 weeks. The last number in
    // each draw below differs, so that day, purpose, amount and person of one errand do not hang
    // together.
    const key = purse.owner * 1000 + week;
    const errands = Array.from({ length: ERRANDS_A_WEEK }, (_, turn) => {
      const [bank, purpose, from, to] = pick(ERRANDS, key, turn, 661);
      const at = midnight(sunday, 1 + Math.floor(chance(key, turn, 662) * 5)) + (8 + turn) * HOUR;
      // The square root softens the scale: the operator's errands cost about 2.3 times the
      // partner's, while its bills cost 5.4 times as much.
      const amount = between(from, to, key, turn, 663) * Math.sqrt(purse.scale);
      return spent(purse[bank], at, amount, pick(people, key, turn, 664).fullname, purpose);
    });
    // Missions whose rounded sum is a multiple of 1000 hand back 15 % three hours later: of 60
    // 000, 9000 return to the purse they came from.
    const returned = errands
      .filter(({ amount, description }) => description.startsWith('Mission') && amount % 1000 === 0)
      .map(({ amount, at, from, label }) => ({
        ...spent(0, at + 3 * HOUR, amount * 0.15, label, 'Reliquat de mission rendu'),
        to: from,
      }));
    movements.push(...errands, ...returned);
    for (const bank of ['mobile', 'cash'] as const) {
      const out = errands.reduce((sum, { amount, from }) => sum + (from === purse[bank] ? amount : 0), 0);
      // What came in less the errands, cut down to a multiple of 50 000: 430 000 in and 165 000
      // out leave 265 000, and 250 000 is deposited. A week that spent more than it received gives
      // a negative number and no deposit.
      const left = Math.floor((cameIn(world, purse[bank], sunday, next) - out) / 50_000) * 50_000;
      const deposit = spent(purse[bank], midnight(sunday, 6) + 18 * HOUR, left, accountant, DEPOSITS[bank]);
      if (left > 0) movements.push({ ...deposit, to: purse.main });
    }
  }
  // Whole weeks are built first, so the days before the books begin and those still to come are
  // cut off here, deposits included.
  return movements.filter(({ at }) => at >= since && at < world.began);
}

/** What customers paid into a bank. */
function cameIn(world: World, bank: number, from: number, until: number): number {
  // Counts applied payments only. The start belongs to the period and the end does not, so a
  // payment at midnight between two weeks counts once.
  let sum = 0;
  for (const { amount, at, bankid, status } of ledgerOf(world).payments)
    if (bankid === bank && status === APPLIED && at >= from && at < until) sum += amount;
  return sum;
}
