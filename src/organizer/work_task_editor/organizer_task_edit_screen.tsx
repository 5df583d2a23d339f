import { announce } from '@/kit/pages/placeholder_screen';

export const OrganizerTaskEditScreen = announce('Task');
