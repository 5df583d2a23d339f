import { announce } from '@/kit/pages/placeholder_screen';

export const ChatbotScreen = announce('AI Assistant');
