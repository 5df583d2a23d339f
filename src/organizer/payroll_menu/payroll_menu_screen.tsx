import { announce } from '@/kit/pages/placeholder_screen';

export const PayrollMenuScreen = announce('Payroll');
