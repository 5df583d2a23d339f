import { announce } from '@/kit/pages/placeholder_screen';

export const AirtimeMenuScreen = announce('Airtime');
