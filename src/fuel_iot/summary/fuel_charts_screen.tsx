import { announce } from '@/kit/pages/placeholder_screen';

export const FuelChartsScreen = announce('Consumption graphs');
