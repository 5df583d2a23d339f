import { announce } from '@/kit/pages/placeholder_screen';

export const FuelLogScreen = announce('Fuel log');
