import { announce } from '@/kit/pages/placeholder_screen';

export const DevicesMenuScreen = announce('Devices');
