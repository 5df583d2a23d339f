import { announce } from '@/kit/pages/placeholder_screen';

export const ChatGroupCreateScreen = announce('New group');
