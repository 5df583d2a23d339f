import { announce } from '@/kit/pages/placeholder_screen';

export const ChatGroupInfoScreen = announce('Group info');
