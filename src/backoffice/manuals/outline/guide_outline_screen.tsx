import { announce } from '@/kit/pages/placeholder_screen';

export const GuideOutlineScreen = announce('Manual');
