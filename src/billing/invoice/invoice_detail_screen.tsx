import { announce } from '@/kit/pages/placeholder_screen';

export const InvoiceDetailScreen = announce('Invoice');
