import { announce } from '@/kit/pages/placeholder_screen';

export const AppConfigListScreen = announce('All settings');
