import { announce } from '@/kit/pages/placeholder_screen';

export const InvoicesListScreen = announce('Invoices');
