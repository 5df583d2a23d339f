/*
 * Merges the attendance, bonus, payroll and payslip answers into one table for the payroll.
 */
import { merge } from '../../context';
import { attendanceAnswers } from './attendance';
import { bonusAnswers } from './bonus';
import { payrollAnswers } from './payroll';
import { payslipAnswers } from './payslips';

export const answers = merge(attendanceAnswers, bonusAnswers, payrollAnswers, payslipAnswers);
