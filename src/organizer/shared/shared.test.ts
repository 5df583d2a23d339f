import { english } from '@/i18n/translator';

import { daysAgo } from './ages';
import { tellApart } from './employee_name';
import { namedOptions } from './named_options';
import { dueOf, priorityMeta, statusMeta } from './work_looks';

it('ages are told in the largest whole unit', () => {
  const label = (days: number) => daysAgo(days, english);
  expect([0, 1, 6, 7, 29, 30, 364, 730].map(label)).toEqual([
    ...['Today', 'Yesterday', '6 days ago', '1 weeks ago', '4 weeks ago', '1 months ago', '12 months ago'],
    '2 years ago',
  ]);
});

it('a due date is told in hours for two days', () => {
  const due = (due_in_min: number | null, status = 0) => dueOf({ status, due_in_min }, english)?.label;
  expect([0, 60, 2879, 2880, -90, null].map((minutes) => due(minutes))).toEqual([
    ...['Due in 0 min', 'Due in 1 h', 'Due in 47 h', 'Due in 2 j', 'Overdue 1 h', undefined],
  ]);
  expect(due(-90, 3)).toBeUndefined();
  expect([statusMeta(7).label, priorityMeta(9).label, priorityMeta(0).label]).toEqual([
    'To do',
    'Normal¦priority',
    'Low¦priority',
  ]);
});

it('people of one name are told apart, and nobody from himself', () => {
  const payslip = (id: number, employee_id: number, fullname: string) => ({ id, employee_id, fullname });
  const payslips = [payslip(1, 7, 'Awa'), payslip(2, 8, 'Jean'), payslip(3, 9, 'Jean'), payslip(4, 7, 'Awa')];
  expect(tellApart(payslips).map(({ fullname }) => fullname)).toEqual(['Awa', 'Jean #8', 'Jean #9', 'Awa']);
});

it('a field tells customers of one name apart, also from the one that it was opened with', () => {
  const customers = [
    { id: 1, name: 'Kamga' },
    { id: 2, name: 'Bilong' },
  ];
  const names = (opened: { id: number; name?: string }) => namedOptions(customers, opened).map(({ name }) => name);
  expect(names({ id: 1 })).toEqual(['Kamga', 'Bilong']);
  expect(names({ id: 9, name: 'Kamga' })).toEqual(['Kamga #9', 'Kamga #1', 'Bilong']);
});
