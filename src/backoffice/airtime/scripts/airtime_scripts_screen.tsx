import { announce } from '@/kit/pages/placeholder_screen';

export const AirtimeScriptsScreen = announce('Refill scripts');
