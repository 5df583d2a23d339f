import { announce } from '@/kit/pages/placeholder_screen';

export const ChatConversationScreen = announce('Chat');
