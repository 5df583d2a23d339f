import { integer } from '@/core/server/read';

import { keyOf } from '../records';

/** What a line does, by its verb; it gets all fields, "CHAT" and the verb included. */
export type LineTable = Readonly<Record<string, (fields: readonly string[]) => void>>;

export const userAt = (fields: readonly string[], at: number) => {
  const [userid, subuserid] = [integer(fields[at]), Math.max(0, integer(fields[at + 1]))];
  return { userid, subuserid, key: keyOf(userid, subuserid) };
};
