import { announce } from '@/kit/pages/placeholder_screen';

export const ShippingListScreen = announce('Shipments');
