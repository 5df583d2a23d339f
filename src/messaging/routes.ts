import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

export type MessagingRoutes = {
  Chatbot: undefined;
  ChatList: undefined;
  ChatConversation: { userid: number; subuserid: number } | { groupId: number };
  ChatGroupCreate: undefined;
  ChatGroupInfo: { groupId: number };
  SmsCompose: { prefillBody?: string } | undefined;
  SmsTemplates: undefined;
  SmsCampaigns: undefined;
};

export const messagingRoutes: RouteTable<MessagingRoutes> = {
  Chatbot: { load: () => import('./assistant/chatbot_screen').then((module) => module.ChatbotScreen) },
  ChatList: { load: () => import('./chat_list/chat_list_screen').then((module) => module.ChatListScreen) },
  ChatConversation: {
    load: () => import('./conversation/chat_conversation_screen').then((module) => module.ChatConversationScreen),
  },
  ChatGroupCreate: {
    load: () => import('./groups/chat_group_create_screen').then((module) => module.ChatGroupCreateScreen),
    options: fromBelow,
  },
  ChatGroupInfo: {
    load: () => import('./groups/chat_group_info_screen').then((module) => module.ChatGroupInfoScreen),
  },
  SmsCompose: { load: () => import('./sms/sms_compose_screen').then((module) => module.SmsComposeScreen) },
  SmsTemplates: { load: () => import('./sms/sms_templates_screen').then((module) => module.SmsTemplatesScreen) },
  SmsCampaigns: { load: () => import('./sms/sms_campaigns_screen').then((module) => module.SmsCampaignsScreen) },
};
