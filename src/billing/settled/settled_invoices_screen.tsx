import { announce } from '@/kit/pages/placeholder_screen';

export const SettledInvoicesScreen = announce('Settled invoices');
