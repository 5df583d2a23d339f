import { announce } from '@/kit/pages/placeholder_screen';

export const PartnerDashboardScreen = announce('Dashboard');
