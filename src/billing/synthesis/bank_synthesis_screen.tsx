import { announce } from '@/kit/pages/placeholder_screen';

export const BankSynthesisScreen = announce('Synthesis');
