import { announce } from '@/kit/pages/placeholder_screen';

export const IotCalibrationScreen = announce('Tank calibration');
