import { announce } from '@/kit/pages/placeholder_screen';

export const SmsComposeScreen = announce('Send SMS');
