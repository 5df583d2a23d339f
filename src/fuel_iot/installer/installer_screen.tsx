import { announce } from '@/kit/pages/placeholder_screen';

export const IotInstallerScreen = announce('Installer console');
