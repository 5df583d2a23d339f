import { announce } from '@/kit/pages/placeholder_screen';

export const CommercialActionsScreen = announce('Commercial actions');
