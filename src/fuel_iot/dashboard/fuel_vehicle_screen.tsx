import { announce } from '@/kit/pages/placeholder_screen';

export const FuelVehicleScreen = announce('Vehicle');
