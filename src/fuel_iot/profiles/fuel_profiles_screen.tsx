import { announce } from '@/kit/pages/placeholder_screen';

export const IotFuelProfilesScreen = announce('Fuel profiles');
