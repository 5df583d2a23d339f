import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

export type MessagingRoutes = {
  Chatbot: undefined;
  ChatList: undefined;
  ChatConversation:
    { userid: number; subuserid: number; name?: string } | { groupId: number; isGroup: true; name?: string };
  ChatGroupCreate: undefined;
  ChatGroupInfo: { groupId: number };
  SmsCompose: { prefillBody?: string; templateId?: number } | undefined;
  SmsTemplates: undefined;
  SmsCampaigns: undefined;
};

export const messagingRoutes: RouteTable<MessagingRoutes> = {
  Chatbot: { soon: 'AI Assistant' },
  ChatList: { soon: 'Chat' },
  ChatConversation: { soon: 'Chat' },
  ChatGroupCreate: { soon: 'New group', options: fromBelow },
  ChatGroupInfo: { soon: 'Group' },
  SmsCompose: { soon: 'Send SMS' },
  SmsTemplates: { soon: 'SMS Templates' },
  SmsCampaigns: { soon: 'SMS Campaigns' },
};
