import { announce } from '@/kit/pages/placeholder_screen';

export const ArticlesListScreen = announce('Articles');
