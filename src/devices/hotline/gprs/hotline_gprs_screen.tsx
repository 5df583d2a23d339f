import { announce } from '@/kit/pages/placeholder_screen';

export const HotlineGprsScreen = announce('GPRS volume analyser');
