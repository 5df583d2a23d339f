import { announce } from '@/kit/pages/placeholder_screen';

export const FuelSummaryScreen = announce('Fuel summary');
