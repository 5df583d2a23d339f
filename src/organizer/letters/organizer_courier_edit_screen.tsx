import { announce } from '@/kit/pages/placeholder_screen';

export const OrganizerCourierEditScreen = announce('Letter');
