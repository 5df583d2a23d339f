import { announce } from '@/kit/pages/placeholder_screen';

export const GuardInstructionsScreen = announce('Post orders');
