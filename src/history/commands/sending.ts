import { flag, record, text } from '@/core/server/read';
import { Refused } from '@/core/server/replies';
import { sendCommand } from '@/fleet/api/commands';

import type { VehicleCommand } from './catalogue';

/** A command counts as given only where the server says so. */
export async function giveCommand(vindex: number, { sid, job }: VehicleCommand) {
  const { success, msg } = record(await sendCommand(vindex, sid, job));
  if (!flag(success)) throw new Refused(text(msg));
}
