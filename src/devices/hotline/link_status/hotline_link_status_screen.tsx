import { announce } from '@/kit/pages/placeholder_screen';

export const HotlineLinkStatusScreen = announce('Link Status');
