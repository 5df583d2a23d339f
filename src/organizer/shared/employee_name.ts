import type { Translate } from '@/core/i18n';

/** "Employee #7" for somebody whose record is gone, though his figures are not. */
export const employeeName = (one: { employee_id: number; fullname: string }, t: Translate) =>
  one.fullname || `${t('Employee')} #${one.employee_id}`;
