import { announce } from '@/kit/pages/placeholder_screen';

export const BankOperationsScreen = announce('Bank');
