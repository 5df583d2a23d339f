import { announce } from '@/kit/pages/placeholder_screen';

export const PayrollScreen = announce('Payroll');
