import { announce } from '@/kit/pages/placeholder_screen';

export const HotlineTicketsScreen = announce('Tickets Manager');
