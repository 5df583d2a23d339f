import { announce } from '@/kit/pages/placeholder_screen';

export const IotObjectsScreen = announce('Connected objects');
