import { announce } from '@/kit/pages/placeholder_screen';

export const InvoiceEditScreen = announce('Invoice');
