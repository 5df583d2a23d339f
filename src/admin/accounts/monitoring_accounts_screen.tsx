import { announce } from '@/kit/pages/placeholder_screen';

export const MonitoringAccountsScreen = announce('Monitoring');
