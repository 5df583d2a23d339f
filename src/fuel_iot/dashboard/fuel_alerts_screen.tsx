import { announce } from '@/kit/pages/placeholder_screen';

export const FuelAlertsScreen = announce('Fuel alerts');
