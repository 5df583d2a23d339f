import { config } from '@/config';
import { flag, record, text } from '@/core/server/read';
import { failureText, inWords } from '@/core/server/replies';
import { sendCommand } from '@/fleet/api/commands';

import type { VehicleCommand } from './catalogue';

const CODE_LENGTH = 16;

/** Whether the typed code lets an engine be cut. Where a deployment has set no proper code, none does. */
export function isSecurityCode(typed: string) {
  return config.securityCode.length === CODE_LENGTH && typed === config.securityCode;
}

/** Gives the vehicle a command; tells why it was not taken, and undefined when it was. */
export async function giveCommand(vindex: number, { sid, job }: VehicleCommand): Promise<string | undefined> {
  try {
    const { success, msg } = record(await sendCommand(vindex, sid, job));
    return flag(success) ? undefined : inWords(text(msg), 'The command failed');
  } catch (error) {
    return failureText(error, 'Connection error');
  }
}
