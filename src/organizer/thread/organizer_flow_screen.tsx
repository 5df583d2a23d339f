import { announce } from '@/kit/pages/placeholder_screen';

export const OrganizerFlowScreen = announce('Activity');
