import { announce } from '@/kit/pages/placeholder_screen';

export const PaymentsListScreen = announce('Payments');
