import { announce } from '@/kit/pages/placeholder_screen';

export const GuardPatrolsScreen = announce('Patrols');
