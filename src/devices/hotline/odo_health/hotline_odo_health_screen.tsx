import { announce } from '@/kit/pages/placeholder_screen';

export const HotlineOdoHealthScreen = announce('ODO Health Monitor');
