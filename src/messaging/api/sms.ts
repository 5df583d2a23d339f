import { ask, askOnce } from '@/core/server/ask';
import { flag, number, rows, text, type Row } from '@/core/server/read';
import { accepted, answered, confirmed } from '@/core/server/replies';

/** A phone or modem of the account's own that sends its SMS. */
export interface SmsDevice {
  id: string;
  /** May be empty. */
  name: string;
  serial: string;
}

export interface SmsTemplate {
  id: string;
  name: string;
  /** May be empty. */
  category: string;
  body: string;
  uses: number;
  /** The platform provides it. */
  isSystem: boolean;
}

/** An SMS to many. */
export interface SmsCampaign {
  id: string;
  name: string;
  /** "draft", "scheduled", "running", "paused", "completed", "cancelled", or what a newer server may say. */
  status: string;
  /** May be empty. */
  template: string;
  /** The planned start as the server writes it; may be empty. */
  scheduledAt: string;
  recipients: number;
  sent: number;
  delivered: number;
  failed: number;
}

export type CampaignAction = 'start' | 'pause' | 'resume' | 'cancel';

const PACKAGE = { package: 'shortsmessages' };

/** Lists come whole: the server has no pages of them. */
async function listOf(plug: string, limit: number) {
  return rows(accepted(answered(await ask({ plug, ...PACKAGE, task: 'list', start: 0, limit }))));
}

export const listSmsDevices = async () => (await listOf('SmsDevices', 200)).map(readDevice);
export const listSmsTemplates = async () => (await listOf('SmsTemplates', 500)).map(readTemplate);
export const listSmsCampaigns = async () => (await listOf('SmsCampaigns', 200)).map(readCampaign);

/** Without a device the server chooses one. */
export async function sendSms({ to, text: body, device }: { to: string; text: string; device?: SmsDevice }) {
  const message = { to, text: body, device_serial: device?.serial ?? '', sender: '' };
  confirmed(await askOnce({ plug: 'ShortsMessages', ...PACKAGE, task: 'dosms', ...message }));
}

/** Which state the campaign then has is the server's to say. */
export async function steerSmsCampaign(id: string, action: CampaignAction) {
  confirmed(await askOnce({ plug: 'SmsCampaigns', ...PACKAGE, task: action, id }));
}

const readDevice = (row: Row): SmsDevice => ({
  id: text(row.id),
  name: text(row.name).trim(),
  serial: text(row.device_serial),
});

const readTemplate = (row: Row): SmsTemplate => ({
  id: text(row.id),
  name: text(row.name),
  category: text(row.category).trim(),
  body: text(row.body),
  uses: number(row.usage_count),
  isSystem: flag(row.is_system),
});

const readCampaign = (row: Row): SmsCampaign => ({
  id: text(row.id),
  name: text(row.name),
  status: text(row.status),
  template: text(row.template_name),
  scheduledAt: text(row.scheduled_at),
  recipients: number(row.recipients_count),
  sent: number(row.sent_count),
  delivered: number(row.delivered_count),
  failed: number(row.failed_count),
});
