import { announce } from '@/kit/pages/placeholder_screen';

export const AirtimeDashboardScreen = announce('Airtime');
