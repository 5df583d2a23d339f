import { announce } from '@/kit/pages/placeholder_screen';

export const HotlineSmsGatewaysScreen = announce('SMS Gateway');
