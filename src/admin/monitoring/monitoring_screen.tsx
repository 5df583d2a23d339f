import { announce } from '@/kit/pages/placeholder_screen';

export const MonitoringScreen = announce('Monitoring');
