import { announce } from '@/kit/pages/placeholder_screen';

export const AppConfigMenuScreen = announce('App Config');
