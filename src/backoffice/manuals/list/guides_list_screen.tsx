import { announce } from '@/kit/pages/placeholder_screen';

export const GuidesListScreen = announce('Manuals');
