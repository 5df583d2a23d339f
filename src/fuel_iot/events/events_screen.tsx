import { announce } from '@/kit/pages/placeholder_screen';

export const IotEventsScreen = announce('Live events');
