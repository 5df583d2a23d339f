import { announce } from '@/kit/pages/placeholder_screen';

export const DriverIdScreen = announce('DriverID', true);
