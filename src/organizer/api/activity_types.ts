/** The reasons that activities can have. */
import { integer, isRecord, number, rows, text, type Row } from '@/core/server/read';
import { Refused } from '@/core/server/replies';

import { orgRead, orgReadRaw, orgWrite, orgWriteOnce } from './requests';

export interface ActivityTypeFields {
  typename: string;
  /** Its classification, 1 to 6. */
  category: number;
  amount: number;
}

export interface OrganizerActivityType extends ActivityTypeFields {
  id: number;
}

const PLUG = 'ActivitiesTypes';

const readTypes = (found: Row[]): OrganizerActivityType[] =>
  found.map(({ id, typename, category, amount }) => ({
    id: integer(id),
    typename: text(typename),
    category: integer(category),
    amount: number(amount),
  }));

export const listTypes = async () => readTypes((await orgRead(PLUG, 'list')).rows);

export const createType = (type: ActivityTypeFields) => orgWriteOnce(PLUG, 'new', { ...type });

export const updateType = (type: OrganizerActivityType) => orgWrite(PLUG, 'update', { ...type });

/** Gives the types that remain: one that an activity uses stays among them. */
export async function deleteType(id: number): Promise<OrganizerActivityType[]> {
  const reply = await orgReadRaw(PLUG, 'delete', { id });
  if (!isRecord(reply) || !Array.isArray(reply.rows)) throw new Refused('');
  return readTypes(rows(reply));
}
