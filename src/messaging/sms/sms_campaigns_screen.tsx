import { announce } from '@/kit/pages/placeholder_screen';

export const SmsCampaignsScreen = announce('SMS Campaigns');
