import { announce } from '@/kit/pages/placeholder_screen';

export const BanksListScreen = announce('Banks');
