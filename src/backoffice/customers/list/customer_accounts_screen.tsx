import { announce } from '@/kit/pages/placeholder_screen';

export const CustomerAccountsScreen = announce('Customers');
