/** The reasons that activities can have. */
import { fields, integer, isRecord, number, rows, text } from '@/core/server/read';
import { Refused } from '@/core/server/replies';

import { orgRead, orgReadRaw, orgWrite, orgWriteOnce } from './requests';

export type OrganizerActivityType = ReturnType<typeof readType>;
const readType = fields({
  id: integer,
  typename: text,
  /** Its classification, 1 to 6. */
  category: integer,
  amount: number,
});

export type ActivityTypeFields = Omit<OrganizerActivityType, 'id'>;

const PLUG = 'ActivitiesTypes';

export const listTypes = async () => (await orgRead(PLUG, 'list')).rows.map(readType);

export const createType = (type: ActivityTypeFields) => orgWriteOnce(PLUG, 'new', { ...type });

export const updateType = (type: OrganizerActivityType) => orgWrite(PLUG, 'update', { ...type });

/** Gives the types that remain: one that an activity uses stays among them. */
export async function deleteType(id: number): Promise<OrganizerActivityType[]> {
  const reply = await orgReadRaw(PLUG, 'delete', { id });
  if (!isRecord(reply) || !Array.isArray(reply.rows)) throw new Refused('');
  return rows(reply).map(readType);
}
