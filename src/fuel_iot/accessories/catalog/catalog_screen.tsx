import { announce } from '@/kit/pages/placeholder_screen';

export const IotCatalogScreen = announce('Accessory catalog');
