import { announce } from '@/kit/pages/placeholder_screen';

export const IotModelScreen = announce('Accessory catalog');
