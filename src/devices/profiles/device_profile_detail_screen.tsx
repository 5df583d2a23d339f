import { announce } from '@/kit/pages/placeholder_screen';

export const DeviceProfileDetailScreen = announce('Device Profiles');
