import { announce } from '@/kit/pages/placeholder_screen';

export const TankGraphScreen = announce('Tank graph');
