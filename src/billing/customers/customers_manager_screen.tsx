import { announce } from '@/kit/pages/placeholder_screen';

export const CustomersManagerScreen = announce('Customers Manager');
