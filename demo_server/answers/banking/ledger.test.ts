/*
 * Tests the bank ledgers from outside, by sending requests as a signed-in user and comparing the
 * replies. Each test takes its helpers from desk, and what it writes stays for the tests after it.
 * Asking held for a balance is a check in itself, since it fails when the list, the summary and
 * the synthesis disagree.
 */
import { NOW, start } from '../../testing';
import { dayText } from '../../world/clock';
import { DAY } from '../../world/days';

type Row = Record<string, string | number>;
type Reply = Row & { rows: Row[]; by_month: Row[]; by_category: Row[]; msg: string | number };

const [MAIN, CASH] = [51, 54];
const TODAY = dayText(NOW);

/** One for all tests, since thousands of customers take long to make: they compare with what was there before. */
const { ask, signIn } = start();

function desk(user = 'partner') {
  const { own } = signIn(user);
  const asking = (plug: string) => (task: string, params: object) =>
    ask({ ...own, plug, package: 'invoices', task, ...params }) as Reply;
  const operations = asking('BankOperations');
  /** What the bank holds, told by all three that tell it. */
  const held = (bankid: number, period: object = {}) => {
    const [first] = operations('list', { bankid, ...period }).rows;
    const balance = operations('summary', { bankid, ...period }).rows[0]?.balance;
    expect(operations('synthesis', { bankid, ...period }).closing_balance).toBe(balance);
    // The list runs newest first, so its first row carries the closing balance. A period without
    // entries has no such row, and only the other two are compared.
    if (first) expect(first.balance).toBe(balance);
    return Number(balance);
  };
  return { operations, payments: asking('Payments'), banks: asking('Banks'), held };
}

/**
 * Rounded to two decimals, since a sum such as 0.1 + 0.2 leaves a remainder on which toBe would
 * fail.
 */
const sum = (rows: readonly Row[], field: string) =>
  Math.round(rows.reduce((all, row) => all + Number(row[field]), 0) * 100) / 100;

test.each([
  ['all', '', ''],
  ['a month', '2026-02-01', '2026-02-28'],
  ['up to a day', '', '2025-12-31'],
  ['a day', TODAY, TODAY],
  ['before the books', '2020-01-01', '2020-12-31'],
])('the ledger, its summary and its synthesis agree: %s', (_, date1, date2) => {
  const { banks, held, operations } = desk();
  for (const { id: bankid } of banks('list', {}).rows) {
    const period = { date1, date2 };
    // The limit is high enough to bring the period on one page; rows left on a second one would be
    // missing from the sums.
    const rows = operations('list', { bankid, ...period, limit: 100_000 }).rows;
    const synthesis = operations('synthesis', { bankid, ...period });
    const closing = held(Number(bankid), period);
    let balance = closing;
    // Walks back in time from the closing balance. Each row tells what the bank held after it, so
    // undoing its debit and credit must give the balance of the next row: 900 after a debit of 100
    // asks for 1000 there. What remains after the last row is the opening balance.
    for (const row of rows) {
      expect(row.balance).toBeCloseTo(balance, 2);
      balance += Number(row.debit) - Number(row.credit);
    }
    expect(synthesis.opening_balance).toBeCloseTo(balance, 2);
    expect(synthesis).toMatchObject({
      count: rows.length,
      total_credit: sum(rows, 'credit'),
      total_debit: sum(rows, 'debit'),
    });
    expect(sum(synthesis.by_month, 'net')).toBeCloseTo(closing - Number(synthesis.opening_balance), 2);
    expect(sum(synthesis.by_category, 'debit')).toBe(synthesis.total_debit);
    // Categories marked as treasury count in total_debit but not in real_expense.
    const spent = synthesis.by_category.filter(({ is_treasury }) => !is_treasury);
    expect(sum(spent, 'debit')).toBeCloseTo(Number(synthesis.real_expense), 2);
  }
});

test('a payment is in the ledger of its bank while it is applied, and is changed only among the payments', () => {
  const { held, operations, payments } = desk();
  const before = held(MAIN);
  const given = { userid: 100, date: TODAY, amount: 125_000, method: 2, bankid: MAIN };
  const { msg: id } = payments('new', given);
  // A new payment isn't applied yet, and the ledger takes in only applied ones.
  expect(held(MAIN)).toBe(before);
  payments('apply', { id });
  expect(held(MAIN)).toBe(before + 125_000);
  const today = operations('list', { bankid: MAIN, date1: TODAY }).rows;
  // Found by its amount, because the row's id isn't the payment's own: the ledger adds 10,000,000
  // to it.
  const shown = today.find(({ credit }) => credit === 125_000);
  expect(shown).toMatchObject({ trans_date: TODAY, check_label: 'Demo Fleet', debit: 0 });
  expect(operations('delete', { bankid: MAIN, id: shown?.id })).toMatchObject({ success: false });
  // Besides being tested, this puts the balance back for the tests that follow.
  payments('reverse', { id });
  expect(held(MAIN)).toBe(before);
});

test('money moved between two banks is one movement in both ledgers', () => {
  const { held, operations } = desk();
  const both = () => [held(CASH), held(MAIN)];
  const [cash = 0, main = 0] = both();
  // Looked up in the cash desk, which the money leaves, so its amount stands there as a debit.
  const moved = operations('list', { bankid: CASH }).rows.find(
    ({ description }) => description === 'Versement des espèces',
  );
  const { id, debit } = moved ?? {};
  operations('update', { ...moved, debit: Number(debit) + 1000 });
  expect(both()).toEqual([cash - 1000, main + 1000]);
  // Deleted through the other bank, since both ledgers show the same record. The balances go back
  // to those without the movement, so the first debit is added and not the raised one: 5000, not
  // 6000.
  operations('delete', { bankid: MAIN, id });
  expect(both()).toEqual([cash + Number(debit), main - Number(debit)]);
});

test('an operation is kept as it was written, and unusable ones are refused', () => {
  const { held, operations } = desk();
  const fuel = { bankid: CASH, trans_date: TODAY, check_label: 'Carine Eyenga', description: 'Gasoil' };
  // No category is sent; the word "Gasoil" in the description is what puts the operation under
  // Carburant.
  const onFuel = () =>
    operations('synthesis', { bankid: CASH }).by_category.find(({ category }) => category === 'Carburant')?.debit;
  const [before, spent] = [held(CASH), Number(onFuel())];
  for (const wrong of [{ debit: 0 }, { debit: -5 }, { debit: 'abc' }, { debit: 5, credit: 5 }])
    expect(operations('new', { ...fuel, ...wrong })).toMatchObject({ success: false });
  const later = dayText(NOW + 9 * DAY);
  expect(operations('new', { ...fuel, debit: 5, trans_date: later })).toMatchObject({ success: false });
  // The refused operations must have left nothing behind, neither the wrong amounts nor the one
  // dated nine days ahead.
  expect(held(CASH)).toBe(before);
  expect(operations('new', { ...fuel, debit: 12.5, value_date: TODAY })).toMatchObject({ success: true });
  const [first] = operations('list', { bankid: CASH }).rows;
  expect(first).toMatchObject({ ...fuel, debit: 12.5, credit: 0, value_date: TODAY, balance: before - 12.5 });
  expect(onFuel()).toBe(spent + 12.5);
});

test.each([
  // who, how many banks, whether he may write in the main bank and in the cash desk
  ['partner', 4, true, true],
  ['comptable', 4, false, true],
  ['stagiaire', 4, false, false],
  ['admin', 7, true, true],
  ['demo', 0, false, false],
])('%s sees %d banks', (user, count, main, cash) => {
  const { banks, operations } = desk(user);
  const { rows } = banks('list', { start: 0, limit: 200 });
  expect(rows).toHaveLength(count);
  // Where the user may write, this really books a debit of 2000, so later tests can't count on a
  // fixed balance.
  const writes = (bankid: number) =>
    operations('new', { bankid, trans_date: TODAY, description: 'Taxi', debit: 2000 }).success;
  expect([writes(MAIN), writes(CASH)]).toEqual([main, cash]);
});
