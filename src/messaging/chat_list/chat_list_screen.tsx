import { announce } from '@/kit/pages/placeholder_screen';

export const ChatListScreen = announce('Chat');
