import { announce } from '@/kit/pages/placeholder_screen';

export const ArticlesMenuScreen = announce('Articles Manager');
