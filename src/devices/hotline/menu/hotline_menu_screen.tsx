import { announce } from '@/kit/pages/placeholder_screen';

export const HotlineMenuScreen = announce('Hotline');
