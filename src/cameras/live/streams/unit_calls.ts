/** A unit's live commands, each sent once: a second sending by the client could undo what the user has done since. */
import { askOnce } from '@/core/server/ask';
import { record, text } from '@/core/server/read';

export interface StartReply {
  /** "ONLINE" and "REMOTE": the stream is there; "STARTING": it is on its way; anything else: offline. */
  status: string;
  server: string;
  flvUrl: string;
  hlsUrl: string;
  imei: string;
}

const EVERY_CHANNEL = 9;

const command = (task: string, id: number, camid: number, channels: number) =>
  askOnce({ frm: 'Camera', task, id, camid, screens: 1, channels });

export async function sendStart(vindex: number, channel: number, channels: number): Promise<StartReply> {
  const reply = await command('start_streaming', vindex, channel, channels);
  const { message, msg, imei } = record(reply);
  const [status = '', server = '', flvUrl = '', hlsUrl = ''] = (text(message) || text(msg) || text(reply)).split('|');
  return { status, server, flvUrl, hlsUrl, imei: text(imei) };
}

export const sendStop = (vindex: number, channels: number) =>
  command('stop_streaming', vindex, EVERY_CHANNEL, channels);
