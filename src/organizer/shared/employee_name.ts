import type { Translate } from '@/core/i18n';

/** "Employee #7" for somebody whose record is gone, though his figures are not. */
export const employeeName = (one: { employee_id: number; fullname: string }, t: Translate) =>
  one.fullname || `${t('Employee')} #${one.employee_id}`;

interface Person {
  fullname: string;
  id?: number;
  /** A payslip has an id of its own, too. */
  employee_id?: number;
}

const idOf = ({ employee_id, id }: Person) => employee_id ?? id;

/** The same people, with "#id" behind a name that several of them bear. */
export function tellApart<One extends Person>(people: readonly One[]): One[] {
  const bearers = new Map<string, number | undefined>();
  const shared = new Set<string>();
  for (const one of people) {
    if (bearers.has(one.fullname) && bearers.get(one.fullname) !== idOf(one)) shared.add(one.fullname);
    bearers.set(one.fullname, idOf(one));
  }
  return people.map((one) =>
    one.fullname && shared.has(one.fullname) ? { ...one, fullname: `${one.fullname} #${idOf(one)}` } : one,
  );
}
