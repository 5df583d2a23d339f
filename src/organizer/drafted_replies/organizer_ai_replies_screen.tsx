import { announce } from '@/kit/pages/placeholder_screen';

export const OrganizerAiRepliesScreen = announce('AI Replies');
