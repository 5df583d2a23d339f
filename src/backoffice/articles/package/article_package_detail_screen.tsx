import { announce } from '@/kit/pages/placeholder_screen';

export const ArticlePackageDetailScreen = announce('Packages');
