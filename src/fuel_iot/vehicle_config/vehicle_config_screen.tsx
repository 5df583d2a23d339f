import { announce } from '@/kit/pages/placeholder_screen';

export const IotVehicleConfigScreen = announce('Vehicle config');
