import { announce } from '@/kit/pages/placeholder_screen';

export const PluginVehiclesScreen = announce('Fleet');
