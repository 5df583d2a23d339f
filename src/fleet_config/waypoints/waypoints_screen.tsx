import { announce } from '@/kit/pages/placeholder_screen';

export const WaypointsScreen = announce('WayPoints');
