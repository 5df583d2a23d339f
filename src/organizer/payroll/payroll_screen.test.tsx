import { screen } from '@testing-library/react-native';

import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { findSalary } from '../api/payroll';
import { PayrollScreen } from './payroll_screen';

// In the first days of a month nobody has earned much.
beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 11, 17, 10) }));
const server = useDemoServer();
afterEach(() => jest.useRealTimers());

const sent = () => server.asked('Payroll/calculate').map(({ params }) => params);

const ROW = { employee_id: '22', fullname: 'Joël Bilong', work_amount: '200000.00', bonus: '25300.5', deductions: 0 };

async function open(more: object = {}) {
  server.reply('Payroll/employees', {
    rows: [
      { ...ROW, net_salary: '225300.5', ...more },
      { employee_id: 3, fullname: null },
    ],
  });
  await server.signIn();
  await show(asRoute(PayrollScreen));
  await wait(500);
}

test('the month is summed up; what the server leaves out is no 0', async () => {
  await open();
  expect(screen.getByText(/^2 employees · Net: 225.301$/)).toBeTruthy();
  expect(screen.getByText(/^Works: 200.000 · .25.301$/)).toBeTruthy();
  expect(screen.getByText('Employee #3')).toBeTruthy();
  expect(screen.getByText('Works: —')).toBeTruthy();
});

test('the month is summed up over all pages, and each salary is found on its own', async () => {
  const first = Array.from({ length: 500 }, (_, at) => ({ employee_id: 100 + at, net_salary: '1000.00' }));
  const isSecond = ({ params }: { params: Record<string, string> }) =>
    params.task === 'employees' && params.start === '500';
  server.reply('Payroll/employees', { rows: first });
  server.reply(isSecond, { rows: [ROW, { employee_id: 23, net_salary: null }, { employee_id: 24, net_salary: 500 }] });
  const release = server.hold(isSecond);
  await server.signIn();
  await show(asRoute(PayrollScreen));
  await wait(500);
  expect(screen.getByText(/^500\+ employees · Net: 500.000\+$/)).toBeTruthy();
  release();
  await wait(500);
  expect(screen.getByText(/^503 employees · Net: 500.500$/)).toBeTruthy();

  const month = { month: 12, year: 2026 };
  const before = server.asked('Payroll/employees').length;
  expect(await findSalary(22, month, 501)).toMatchObject({ fullname: 'Joël Bilong' });
  expect(server.asked('Payroll/employees')).toHaveLength(before + 1);
  // A new colleague has pushed him onto the next page.
  expect(await findSalary(22, month, 499)).toMatchObject({ fullname: 'Joël Bilong' });
});

test('a salary is calculated with the amounts that were meant, or not at all', async () => {
  await open();
  for (const [bonus, deductions, amounts] of [
    [undefined, undefined, ['25300.5', '0']],
    ['12 500', '12,5', ['12500', '12.5']],
    ['30.000', '1,500', ['30000', '1500']],
    ['', '0', ['0', '0']],
  ] as const) {
    await press(/^Joël Bilong/);
    if (bonus !== undefined) type('Bonus', bonus);
    if (deductions !== undefined) type('Deductions', deductions);
    await press('Calculate', 'OK');
    const last = sent().at(-1);
    expect([last?.bonus, last?.deductions]).toEqual(amounts);
    expect(screen.queryByText('Calculate')).toBeNull();
  }
  const before = sent().length;
  await press(/^Joël Bilong/);
  for (const typed of ['12,5000,1', 'abc', '-5']) {
    type('Bonus', typed);
    await press('Calculate');
    expect(screen.getByText(/^Update failed\./)).toBeTruthy();
    await press('OK');
  }
  expect(sent().length).toBe(before);
});

test('a colleague’s new deduction is paid, unless the user agrees to another one', async () => {
  await open();
  await press(/^Joël Bilong/);
  type('Bonus', '30000');
  server.reply('Payroll/employees', { rows: [{ ...ROW, deductions: 60000 }] });
  await press('Calculate', 'OK');
  expect(sent()).toMatchObject([{ bonus: '30000', deductions: '60000' }]);

  await press(/^Joël Bilong/);
  type('Deductions', '5000');
  server.reply('Payroll/employees', { rows: [{ ...ROW, deductions: 70000 }] });
  await press('Calculate');
  expect(screen.getByText(/^Deductions: 70.000 → 5.000$/)).toBeTruthy();
  await press('Cancel');
  expect(sent()).toHaveLength(1);
  expect(screen.getByLabelText('Deductions').props.value).toBe('5000');
  await press('Calculate');
  // While he thinks about it, the colleague enters a bonus.
  server.reply('Payroll/employees', { rows: [{ ...ROW, bonus: 40000, deductions: 70000 }] });
  await press('Calculate', 'OK');
  expect(sent().at(-1)).toMatchObject({ bonus: '40000', deductions: '5000' });
});

test('a salary that is paid already is calculated again only for somebody who knows it', async () => {
  await open({ net_salary: 225300, salary_status: 'paid' });
  await press(/^Joël Bilong/);
  // In the sheet as on the card.
  expect(screen.getAllByText('PAID')).toHaveLength(2);
  await press('Calculate');
  expect(screen.getByText(/^Joël Bilong · December 2026 Net: 225.300 · paid → draft$/)).toBeTruthy();
  await press('Cancel');
  expect(sent()).toEqual([]);
  await press('Calculate');
  // While he thinks about it, a colleague enters a deduction.
  const row = { ...ROW, deductions: 60000, net_salary: 165300, salary_status: 'paid' };
  server.reply('Payroll/employees', { rows: [row] });
  await press('Calculate');
  expect(screen.getByText(/Net: 165.300 · paid → draft$/)).toBeTruthy();
  await press('Calculate');
  expect(sent()).toMatchObject([{ bonus: '25300.5', deductions: '60000' }]);
});

test('what he has sent himself without an answer is no colleague’s change', async () => {
  await open();
  await press(/^Joël Bilong/);
  type('Deductions', '5000');
  server.reply('Payroll/calculate', 'Broken', 500);
  await press('Calculate');
  expect(screen.getByText(MAY_BE_DONE)).toBeTruthy();
  await press('OK');
  server.reply('Payroll/employees', { rows: [{ ...ROW, deductions: '5000.00' }] });
  server.reply('Payroll/calculate', { success: true, net_salary: 1 });
  type('Deductions', '6000');
  await press('Calculate');
  expect(sent().map(({ deductions }) => deductions)).toEqual(['5000', '6000']);
});

test('a calculation whose answer is lost is told by its outcome, as far as that shows', async () => {
  await server.signIn();
  await show(asRoute(PayrollScreen));
  await wait(500);
  server.demo.faults.calls['Payroll/calculate'] = 'losing';
  await press(/^Pierre Njoya/);
  type('Deductions', '50000');
  await press('Calculate');
  await wait(1000);
  expect(screen.getByText(/^Net salary: \d/)).toBeTruthy();
  await press('OK');
  expect(screen.getByText(/ · −50.000$/)).toBeTruthy();
  // The same amounts again leave no trace.
  await press(/^Pierre Njoya/, 'Calculate');
  expect(screen.getByText(MAY_BE_DONE)).toBeTruthy();
});

test('a refusal and a dead network keep the sheet with all that was typed', async () => {
  await open();
  await press(/^Joël Bilong/);
  type('Deductions', '9000000');
  await press('Calculate');
  expect(screen.getByText('The deductions exceed the salary.')).toBeTruthy();
  server.offline = true;
  await press('OK', 'Calculate');
  await wait(5000);
  expect(screen.getByText('Connection error')).toBeTruthy();
  await press('OK');
  expect(screen.getByLabelText('Deductions').props.value).toBe('9000000');
});
