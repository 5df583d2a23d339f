import { announce } from '@/kit/pages/placeholder_screen';

export const GuardHomeScreen = announce('Home');
