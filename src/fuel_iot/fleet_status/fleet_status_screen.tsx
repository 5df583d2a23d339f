import { announce } from '@/kit/pages/placeholder_screen';

export const IotFleetStatusScreen = announce('Fleet status');
