import { announce } from '@/kit/pages/placeholder_screen';

export const AirtimeRefillsScreen = announce('Refills to execute');
