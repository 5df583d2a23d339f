import { announce } from '@/kit/pages/placeholder_screen';

export const HotlineContactScreen = announce('Hotline Contact');
