import { announce } from '@/kit/pages/placeholder_screen';

export const DriverScoreSettingsScreen = announce('Rating Rules');
