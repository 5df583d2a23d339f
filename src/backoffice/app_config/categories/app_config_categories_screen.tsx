import { announce } from '@/kit/pages/placeholder_screen';

export const AppConfigCategoriesScreen = announce('Configuration categories');
