import { announce } from '@/kit/pages/placeholder_screen';

export const FuelProfilesScreen = announce('Fuel profiles');
