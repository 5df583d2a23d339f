import { announce } from '@/kit/pages/placeholder_screen';

export const GuideContentScreen = announce('Manual');
