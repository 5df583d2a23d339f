/*
 * Checks the payroll from outside, by sending requests and comparing the replies. company signs a
 * user in at the fixed time NOW and returns a sender for each screen, and every test calls it for
 * itself. Most checks compare one screen with another instead of with fixed amounts, so they hold
 * when the sample data changes but fail when two screens calculate differently.
 */
import { NOW, start } from '../../testing';

type Row = Record<string, string | number | null>;
type Reply = Row & { rows: Row[]; by_type: Row[]; extra: Row; success: boolean; html: string };

const FEBRUARY = { month: 2, year: 2026 };

function company(user = 'demo') {
  const { own, ask } = start(user, NOW);
  // The plug and package are set first, the task and its parameters with each call. Parameters are
  // spread last, so they win over the common ones.
  const asking = (plug: string, name: string) => (task: string, params: object) =>
    ask({ ...own, plug, package: name, task, ...params }) as Reply;
  return {
    bonus: asking('PerformanceBonus', 'payroll'),
    pay: asking('Payroll', 'payroll'),
    slips: asking('PayslipGenerator', 'payroll'),
    // The time clock is spread over several plugs, so here the plug is named with each call.
    clock: (plug: string, task: string, params: object) => asking(plug, 'timeattendance')(task, params),
  };
}

/**
 * Some amounts arrive as text such as '81000.00' and others as numbers, so each is converted
 * before adding.
 */
const sum = (rows: readonly Row[], field: string) => rows.reduce((all, row) => all + Number(row[field]), 0);

test('items add up to the bonus, works and bonus to the salary, and every screen tells the same', () => {
  const { bonus, pay, slips } = company();
  const employees = pay('employees', FEBRUARY).rows;
  // Without this, an empty list would skip the loop and the test would pass with nothing checked.
  expect(employees.length).toBeGreaterThan(10);
  for (const row of employees) {
    const one = { employee_id: row.employee_id, ...FEBRUARY };
    const [computed, earned, recap] = [bonus('compute', one), bonus('revenue', one), pay('recap', one)];
    expect(sum(computed.rows, 'bonus_amount')).toBe(computed.total);
    expect(sum(bonus('items', one).rows, 'amount')).toBe(computed.total);
    expect(sum(recap.rows, 'total')).toBe(Number(row.work_amount));
    expect(sum(recap.rows, 'count')).toBe(row.work_count);
    // The rule behind every salary: works plus bonus less deductions is the net.
    expect(Number(row.work_amount) + Number(row.bonus) - Number(row.deductions)).toBe(Number(row.net_salary));
    expect([row.bonus, row.work_amount, row.net_salary].map(Number)).toEqual(
      [computed.total, earned.base_salary, earned.net].map(Number),
    );
  }
  const summary = bonus('summary', FEBRUARY);
  expect(summary.grand_total).toBe(sum(employees, 'bonus'));
  expect(sum(summary.by_type, 'total')).toBe(summary.grand_total);
  const listed = slips('list_payslips', FEBRUARY).rows;
  // Only employees with a salary status have a payslip. Both lists must also be in the same order,
  // as toEqual compares them place by place.
  const paid = employees.filter(({ salary_status }) => salary_status);
  expect(listed.map(({ salaire_net }) => salaire_net)).toEqual(paid.map(({ net_salary }) => net_salary));
});

test('a calculated salary is on its payslip and in the bonus; what exceeds the salary is refused', () => {
  const { bonus, pay, slips } = company();
  const one = { employee_id: 22, ...FEBRUARY };
  // The bonus entered here makes up the whole bonus of the month, as the next two checks show. The
  // net is the works plus 81,000 less 12,000.
  const { net_salary } = pay('calculate', { ...one, bonus: 81_000, bonus_description: '<Prime>', deductions: 12_000 });
  expect(bonus('compute', one).total).toBe(81_000);
  expect(sum(bonus('items', one).rows, 'amount')).toBe(81_000);
  const [slip] = slips('list_payslips', { employee_id: 22, ...FEBRUARY }).rows;
  expect(Number(slip?.salaire_net)).toBe(net_salary);
  const { html } = slips('get_payslip', { id: slip?.id });
  // The payslip groups digits by threes, and the pattern does the same: 1234567 becomes '1 234
  // 567'.
  expect(html).toContain(`${String(net_salary).replace(/\B(?=(\d{3})+$)/g, ' ')} FCFA`);
  // The refused calculation must leave the earlier one standing, hence the second look at the
  // bonus.
  expect(pay('calculate', { ...one, bonus: 0, deductions: 9_000_000 }).success).toBe(false);
  expect(bonus('compute', one).total).toBe(81_000);
});

test('punches make the week; a punch by hand counts', () => {
  const { clock } = company();
  // A function, so that the week is asked for anew after the punches are saved. It runs from
  // Monday 2 March to Sunday 8 March.
  const week = () => clock('Reports', 'weekly', { week_start: '2026-03-02', worker_id: 25 }).rows[0];
  const before = week();
  const days = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'].map(
    (day) => `${day}_hours`,
  );
  // Hours are fractions, whose sum may differ in the last digits.
  expect(days.reduce((all, day) => all + Number(before?.[day]), 0)).toBeCloseTo(Number(before?.total_hours), 5);
  const punch = (punch_hour: string, io_type: string) =>
    clock('AttendanceEdit', 'save', { id: 0, worker_id: 25, punch_date: '2026-03-08', punch_hour, io_type });
  expect([punch('08:00:00', 'IN'), punch('11:30:00', 'OUT')].every(({ success }) => success)).toBe(true);
  // From 08:00 to 11:30 are 3.5 hours, and work on a Sunday counts in full as overtime_150.
  expect(week()).toMatchObject({ sunday_hours: 3.5, overtime_150: 3.5 });
  const sunday = { worker_id: 25, date_from: '2026-03-08', date_to: '2026-03-08' };
  expect(clock('Attendance', 'list', sunday).rows.map(({ punch_time }) => punch_time)).toEqual([
    '2026-03-08 11:30:00',
    '2026-03-08 08:00:00',
  ]);
});

test('who only looks sees his own pay and changes none', () => {
  const { bonus, pay } = company('assistant');
  // The assistant is employee 7, and the list gives ids as text.
  expect(pay('employees', FEBRUARY).rows.map(({ employee_id }) => employee_id)).toEqual(['7']);
  expect(bonus('compute', { employee_id: 8, ...FEBRUARY }).success).toBe(false);
  // He may see his own record, so it is the missing right to manage that refuses this.
  expect(pay('calculate', { employee_id: 7, ...FEBRUARY, bonus: 1_000_000 }).success).toBe(false);
});
