import { announce } from '@/kit/pages/placeholder_screen';

export const DriveScreen = announce('Drive');
