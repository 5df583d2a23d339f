import { announce } from '@/kit/pages/placeholder_screen';

export const ArticlePackagesScreen = announce('Packages');
