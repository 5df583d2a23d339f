import { announce } from '@/kit/pages/placeholder_screen';

export const FuelDashboardScreen = announce('Fuel Dashboard');
