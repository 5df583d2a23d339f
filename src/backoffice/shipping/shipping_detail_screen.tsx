import { announce } from '@/kit/pages/placeholder_screen';

export const ShippingDetailScreen = announce('Shipment');
