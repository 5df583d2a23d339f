import { announce } from '@/kit/pages/placeholder_screen';

export const GuardIncidentEditScreen = announce('Incident');
