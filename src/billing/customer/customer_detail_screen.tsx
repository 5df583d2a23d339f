import { announce } from '@/kit/pages/placeholder_screen';

export const CustomerDetailScreen = announce('Customer');
