import { announce } from '@/kit/pages/placeholder_screen';

export const DriversListScreen = announce('Drivers list');
