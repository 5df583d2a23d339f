import { announce } from '@/kit/pages/placeholder_screen';

export const AirtimeCustomersScreen = announce('Customers');
