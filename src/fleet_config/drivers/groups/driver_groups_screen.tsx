import { announce } from '@/kit/pages/placeholder_screen';

export const DriverGroupsScreen = announce('Driver groups');
