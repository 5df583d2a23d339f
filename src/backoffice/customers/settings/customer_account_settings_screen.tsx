import { announce } from '@/kit/pages/placeholder_screen';

export const CustomerAccountSettingsScreen = announce('Settings');
