import { announce } from '@/kit/pages/placeholder_screen';

export const HotlineSmtpScreen = announce('SMTP Settings');
