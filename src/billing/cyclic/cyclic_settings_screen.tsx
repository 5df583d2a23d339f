import { announce } from '@/kit/pages/placeholder_screen';

export const CyclicSettingsScreen = announce('Cyclic settings');
