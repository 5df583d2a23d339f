import { announce } from '@/kit/pages/placeholder_screen';

export const TaskEditScreen = announce('Task');
