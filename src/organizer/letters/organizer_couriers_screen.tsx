import { announce } from '@/kit/pages/placeholder_screen';

export const OrganizerCouriersScreen = announce('Letters');
