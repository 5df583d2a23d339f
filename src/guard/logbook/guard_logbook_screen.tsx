import { announce } from '@/kit/pages/placeholder_screen';

export const GuardLogbookScreen = announce('Incident log');
