import { announce } from '@/kit/pages/placeholder_screen';

export const TankCurveScreen = announce('Tank profile');
