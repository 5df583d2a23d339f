import { announce } from '@/kit/pages/placeholder_screen';

export const DeviceSetupWizardScreen = announce('Device setup');
