import { fields, number, rows, text } from '@/core/server/read';

import { readHotline } from './requests';

/** A port of the server on which trackers of one family report. */
export type ListenerStatus = ReturnType<typeof readListener>;
const readListener = fields({
  name: text,
  devtype: text,
  port: number,
  total: number,
  connected: number,
  /** The connected share, from 0 to 1, as the server computes it. */
  progress: number,
});

export const getLinkStatus = async () => rows(await readHotline('GetConnectionStatus', undefined)).map(readListener);
