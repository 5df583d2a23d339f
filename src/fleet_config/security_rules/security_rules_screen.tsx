import { announce } from '@/kit/pages/placeholder_screen';

export const SecurityRulesScreen = announce('Security rules');
