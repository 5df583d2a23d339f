import { announce } from '@/kit/pages/placeholder_screen';

export const ServerMonitoringScreen = announce('Server monitoring');
