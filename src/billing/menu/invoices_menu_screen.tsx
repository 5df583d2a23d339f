import { announce } from '@/kit/pages/placeholder_screen';

export const InvoicesMenuScreen = announce('Invoices Manager');
