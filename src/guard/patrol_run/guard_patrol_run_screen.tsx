import { announce } from '@/kit/pages/placeholder_screen';

export const GuardPatrolRunScreen = announce('Patrol');
