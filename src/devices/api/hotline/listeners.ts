import { number, rows, text } from '@/core/server/read';

import { readHotline } from './requests';

/** A port of the server on which trackers of one family report. */
export interface ListenerStatus {
  name: string;
  devtype: string;
  port: number;
  total: number;
  connected: number;
  /** The connected share, from 0 to 1, as the server computes it. */
  progress: number;
}

export const getLinkStatus = async () =>
  rows(await readHotline('GetConnectionStatus', undefined)).map((row): ListenerStatus => ({
    name: text(row.name),
    devtype: text(row.devtype),
    port: number(row.port),
    total: number(row.total),
    connected: number(row.connected),
    progress: number(row.progress),
  }));
