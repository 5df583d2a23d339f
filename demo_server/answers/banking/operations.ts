/*
 * Answers the requests about a company's bank account: the list of operations, the closing
 * balance, the synthesis, and adding, changing or deleting a movement. Reading requests go through
 * `ofPeriod`, writing ones through `writing` or `onKnown`, and all of them first pass `inBank`,
 * which picks the bank from what the person's desk shows. The ledger merges customers' payments
 * with the company's own movements, and only the latter can be written here. Changes go straight
 * into the world's list of movements, which the next request reads again.
 */
import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { dayText, midnight, onDay, readDate } from '../../world/clock';
import { DAY } from '../../world/days';
import type { Bank } from '../invoicing/books';
import { deskOf } from '../invoicing/desk';
import { DONE } from '../messaging/records';
import { pageOf } from '../page';
import { entriesOf, statementOf, type Entry, type Statement } from './ledger';
import { movementsOf, type Movement } from './movements';
import { synthesisOf } from './synthesis';

const PLUG = 'plug/BankOperations';

type Banks = Context & { bank: Bank; banks: Bank[] };

/** What concerns one bank that this person may see. */
const inBank = (answer: (context: Banks) => unknown) => (context: Context) => {
  const { banks } = deskOf(context);
  // A missing or unreadable `bankid` becomes NaN, which equals no id, so it ends in the same
  // refusal as an unknown bank.
  const bank = banks.find(({ id }) => id === Number(context.params.bankid));
  return bank ? answer({ ...context, bank, banks }) : refused('This bank does not exist.');
};

/** A day that is not given leaves the period open at that end. */
const ofPeriod = (answer: (statement: Statement, context: Banks) => unknown) =>
  inBank((context) => {
    const { date1, date2 } = context.params;
    const from = date1 ? readDate(date1) : -Infinity;
    // The end is the midnight after `date2`, so that the last day counts whole: "2026-03-11" gives
    // the start of 12 March.
    const until = date2 ? midnight(readDate(date2), 1) : Infinity;
    if (Number.isNaN(from) || Number.isNaN(until)) return refused('The period cannot be read.');
    return answer(statementOf(context.world, context.bank, from, until), context);
  });

const rowOf = (bank: Bank) => (entry: Entry) => ({
  id: entry.id,
  bankid: bank.id,
  trans_date: dayText(entry.at),
  value_date: entry.valueDay,
  check_label: entry.label,
  description: entry.description,
  debit: entry.debit,
  credit: entry.credit,
  balance: entry.balance,
});

/** The account's main user writes in every bank, a sub-user in those that are open to him. */
export const mayWrite = ({ user }: Context, { editable }: Bank) => !user || (editable && user.level > 0);

const writing = (write: (context: Banks) => unknown) =>
  inBank((context) => (mayWrite(context, context.bank) ? write(context) : NO_RIGHT));

/** What somebody typed; a text says what is wrong with it. */
function readMovement({ bank, now, params }: Banks, old?: Movement): Omit<Movement, 'id'> | string {
  const { trans_date, value_date = '', check_label = '', description = '' } = params;
  const [debit, credit] = [Number(params.debit ?? 0), Number(params.credit ?? 0)];
  const amount = debit + credit;
  // Written as a negated condition because NaN fails every comparison: an unreadable sum is
  // refused here along with negative, zero and infinite ones. An empty text counts as 0.
  if (!(debit >= 0 && credit >= 0 && amount > 0 && amount < Infinity)) return 'The amount must be above 0.';
  if (debit && credit) return 'An operation is either a credit or a debit.';
  const day = readDate(trans_date);
  if (Number.isNaN(day)) return 'The date cannot be read.';
  // The phone's clock may be ahead of the server's.
  if (day > now + DAY) return 'An operation cannot lie in the future.';
  if (value_date && Number.isNaN(readDate(value_date))) return 'The value date cannot be read.';
  // The two ends less this bank leave the other end. For a movement from 51 to 52 that is edited
  // in bank 52, 51 + 52 - 52 gives 51. So an edit may swap debit and credit, but the other bank
  // stays. A new movement has the outside world, 0, there.
  const other = old ? old.from + old.to - bank.id : 0;
  return {
    amount,
    label: check_label.trim(),
    description: description.trim(),
    valueDay: value_date.slice(0, 10),
    ...(debit ? { from: bank.id, to: other } : { from: other, to: bank.id }),
    at: onDay(day, old?.at ?? now),
  };
}

/** One of the company's own movements. Those between two banks need the right to write in both. */
const onKnown = (write: (context: Banks, movement: Movement) => unknown) =>
  writing((context) => {
    const { bank, banks, params, world } = context;
    // Looked up in the ledger and not in the list of movements, so that a customer's payment is
    // found too and gets its own refusal below.
    const entry = entriesOf(world, bank).find(({ id }) => id === Number(params.id));
    if (!entry) return refused('This operation does not exist.');
    const { label, movement } = entry;
    if (!movement) return refused(`This is a payment of ${label}. Change it among the payments.`);
    const other = banks.find(({ id }) => id === movement.from + movement.to - bank.id);
    return !other || mayWrite(context, other) ? write(context, movement) : NO_RIGHT;
  });

export const operationAnswers: Answers = {
  [`${PLUG}/list`]: ofPeriod(({ entries }, context) => {
    // `toReversed` makes a copy and leaves the statement's order alone. Only the rows of the
    // requested page are then turned into the application's fields.
    const page = pageOf(context, entries.toReversed());
    return { ...page, rows: page.rows.map(rowOf(context.bank)) };
  }),
  [`${PLUG}/summary`]: ofPeriod(({ closing }) => ({ success: true, rows: [{ balance: closing }] })),
  [`${PLUG}/synthesis`]: ofPeriod((statement, { bank, session, world }) =>
    synthesisOf(world, bank, statement, session.language),
  ),
  [`${PLUG}/new`]: writing((context) => {
    const read = readMovement(context);
    if (typeof read === 'string') return refused(read);
    // The id is drawn after the input has passed, so a refused one uses none up.
    movementsOf(context.world).push({ ...read, id: context.world.nextId() });
    return DONE;
  }),
  [`${PLUG}/update`]: onKnown((context, movement) => {
    const read = readMovement(context, movement);
    if (typeof read === 'string') return refused(read);
    // Changes the record in place. It carries no `id`, so the old one stays, and a transfer
    // changes in both banks at once because they share the record.
    Object.assign(movement, read);
    return DONE;
  }),
  [`${PLUG}/delete`]: onKnown(({ world }, movement) => {
    // `indexOf` compares by identity, so the ledger's entry must carry the very object of this
    // list. For a copy it would give -1, and `splice` would then remove the last movement.
    movementsOf(world).splice(movementsOf(world).indexOf(movement), 1);
    return DONE;
  }),
};
