import { announce } from '@/kit/pages/placeholder_screen';

export const GeozonesScreen = announce('Geozones');
