import { announce } from '@/kit/pages/placeholder_screen';

export const DriverEditScreen = announce('Edit driver');
