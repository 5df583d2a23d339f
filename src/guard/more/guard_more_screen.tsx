import { announce } from '@/kit/pages/placeholder_screen';

export const GuardMoreScreen = announce('More');
