import { announce } from '@/kit/pages/placeholder_screen';

export const IotAccessoryInstallScreen = announce('Accessory installation');
