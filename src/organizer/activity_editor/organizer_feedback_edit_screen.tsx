import { announce } from '@/kit/pages/placeholder_screen';

export const OrganizerFeedbackEditScreen = announce('Activity');
