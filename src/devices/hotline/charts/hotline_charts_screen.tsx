import { announce } from '@/kit/pages/placeholder_screen';

export const HotlineChartsScreen = announce('Connection Charts');
