import { announce } from '@/kit/pages/placeholder_screen';

export const PerformanceBonusScreen = announce('Performance bonus');
