import { announce } from '@/kit/pages/placeholder_screen';

export const GuardSyncScreen = announce('Synchronisation');
