import { announce } from '@/kit/pages/placeholder_screen';

export const ArticleCategoriesScreen = announce('Categories');
