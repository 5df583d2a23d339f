import { announce } from '@/kit/pages/placeholder_screen';

export const IotObjectScreen = announce('Object');
