/** What a bank's period comes to: by month, by what it was spent on, and by who was given the money. */
import { sayIn } from '../../reports/request';
import { dayText } from '../../world/clock';
import type { World } from '../../world/world';
import type { Bank } from '../invoicing/books';
import { round } from '../invoicing/money';
import { colleaguesIn } from '../organizer/staff';
import { categoryOf, isTreasury } from './categories';
import type { Entry, Statement } from './ledger';

/**
 * Caps top_expenses after entries without a debit and treasury entries are filtered out and the
 * rest is sorted, so the cut keeps the largest real expenses.
 */
const MOST_EXPENSES = 10;

/**
 * One group of entries; the key is a month, a category, a person, or one constant for the grand
 * total.
 */
interface Sum {
  key: string;
  count: number;
  credit: number;
  debit: number;
}

/** In the order in which the keys first occur; an entry without a key counts for none. */
function sumsBy(entries: readonly Entry[], keyOf: (entry: Entry) => string | undefined): Sum[] {
  // A Map lists its values in insertion order, and setting a key again keeps its place, so
  // by_month follows the order of the entries.
  const sums = new Map<string, Sum>();
  for (const entry of entries) {
    const key = keyOf(entry);
    if (key === undefined) continue;
    const sum = sums.get(key) ?? { key, count: 0, credit: 0, debit: 0 };
    sums.set(key, sum);
    sum.count++;
    // Rounding after each addition keeps binary fractions, as in 0.1 + 0.2, from piling up over a
    // long statement.
    sum.credit = round(sum.credit + entry.credit);
    sum.debit = round(sum.debit + entry.debit);
  }
  return [...sums.values()];
}

/**
 * The sort is stable, so equal debits stay in the order they had before.
 */
const largestFirst = (a: { debit: number }, b: { debit: number }) => b.debit - a.debit;

const textOf = ({ description, label }: Entry) => `${label} ${description}`;

/**
 * An entry without a debit yields undefined, which sumsBy skips; a pure credit therefore opens no
 * category.
 */
const spentOn = (entry: Entry) => (entry.debit ? categoryOf(textOf(entry), Boolean(entry.movement?.to)) : undefined);

export function synthesisOf(world: World, bank: Bank, statement: Statement, language: string) {
  const { closing, entries, opening } = statement;
  // One constant key gathers all entries in a single sum. An empty statement gives no sum at all,
  // hence the zeros on the next line.
  const [total] = sumsBy(entries, () => '');
  const { count, credit, debit } = total ?? { count: 0, credit: 0, debit: 0 };
  const categories = sumsBy(entries, spentOn).sort(largestFirst);
  // With debits of 1000, of which 300 in treasury categories, treasury_out is 300 and real_expense
  // 700.
  const moved = categories.filter(({ key }) => isTreasury(key)).reduce((sum, one) => sum + one.debit, 0);
  // An entry goes to the first colleague in this list whose full name occurs in its label or
  // description, so it never counts for two people.
  const colleagues = colleaguesIn(world, bank.owner);
  // Whoever carries the cash to the bank has not been given it.
  const personOf = (entry: Entry) =>
    entry.movement && !(entry.movement.from && entry.movement.to)
      ? colleagues.find(({ fullname }) => textOf(entry).includes(fullname))?.fullname
      : undefined;
  // The month keys are dated to noon on the 1st, local time, before formatting, which keeps them
  // within their month.
  const months = new Intl.DateTimeFormat(sayIn(language)('en-US', 'fr-FR'), { month: 'short', year: 'numeric' });
  return {
    success: true,
    bank_name: bank.name,
    opening_balance: opening,
    closing_balance: closing,
    count,
    total_credit: credit,
    total_debit: debit,
    net: round(credit - debit),
    treasury_out: round(moved),
    real_expense: round(debit - moved),
    by_month: sumsBy(entries, ({ at }) => dayText(at).slice(0, 7)).map((sum) => ({
      month: months.format(new Date(`${sum.key}-01T12:00`)),
      credit: sum.credit,
      debit: sum.debit,
      net: round(sum.credit - sum.debit),
    })),
    by_category: categories.map((sum) => ({
      category: sum.key,
      count: sum.count,
      debit: sum.debit,
      is_treasury: Number(isTreasury(sum.key)),
    })),
    by_person: sumsBy(entries, personOf)
      .sort(largestFirst)
      .map((sum) => ({ person: sum.key, count: sum.count, credit: sum.credit, debit: sum.debit })),
    top_expenses: entries
      .filter((entry) => !isTreasury(spentOn(entry) ?? 'Autres') && entry.debit)
      .sort(largestFirst)
      .slice(0, MOST_EXPENSES)
      .map((entry) => ({
        description: entry.description || entry.label,
        trans_date: dayText(entry.at),
        debit: entry.debit,
        person: personOf(entry) ?? '',
      })),
  };
}
