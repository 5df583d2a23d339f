import { announce } from '@/kit/pages/placeholder_screen';

export const TaskWizardScreen = announce('New task');
