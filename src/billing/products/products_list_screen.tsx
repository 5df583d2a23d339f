import { announce } from '@/kit/pages/placeholder_screen';

export const ProductsListScreen = announce('Products');
