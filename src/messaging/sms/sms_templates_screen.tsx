import { announce } from '@/kit/pages/placeholder_screen';

export const SmsTemplatesScreen = announce('SMS Templates');
