import { announce } from '@/kit/pages/placeholder_screen';

export const DeviceProfilesScreen = announce('Device Profiles');
