import { announce } from '@/kit/pages/placeholder_screen';

export const OrganizerProjectsScreen = announce('Projects');
