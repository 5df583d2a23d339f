import { announce } from '@/kit/pages/placeholder_screen';

export const OrganizerActivitiesScreen = announce('Activities');
