import { announce } from '@/kit/pages/placeholder_screen';

export const CustomerAccountEditScreen = announce('Customer');
