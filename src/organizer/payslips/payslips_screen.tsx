import { announce } from '@/kit/pages/placeholder_screen';

export const PayslipsScreen = announce('Payslips');
