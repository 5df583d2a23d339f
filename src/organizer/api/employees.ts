import { integer, text, type Row } from '@/core/server/read';

import { orgRead, orgWrite } from './requests';

export interface OrganizerEmployee {
  /** `MAIN_ACCOUNT`, or a sub-user's. Lists with totals have them under `EVERYBODY`. */
  id: number;
  fullname: string;
  /** A classification, 0 for none. */
  category: number;
  /** Whose activities he sees. */
  colleagues: number[];
  /** Unread observations, where the server counts them. */
  totalnew: number | undefined;
}

/** The id that stands for all employees, in lists and in questions. */
export const EVERYBODY = -1;
export const MAIN_ACCOUNT = 0;

const PLUG = 'Employees';

export async function listEmployees({ totals = true } = {}): Promise<OrganizerEmployee[]> {
  return (await orgRead(PLUG, 'list', { treemode: Number(totals) })).rows.map(readEmployee);
}

const readEmployee = (row: Row): OrganizerEmployee => ({
  id: integer(row.id),
  fullname: text(row.fullname),
  category: integer(row.category),
  colleagues: readIds(text(row.colleagues)),
  totalnew: integer(row.totalnew, undefined),
});

/** Each id once, in its first place. */
function readIds(joined: string) {
  const ids = joined.split(',').map((piece) => integer(piece, -1));
  return [...new Set(ids.filter((id) => id >= 0))];
}

export const updateRole = ({ id, colleagues, category }: Pick<OrganizerEmployee, 'id' | 'colleagues' | 'category'>) =>
  orgWrite(PLUG, 'update', { id, colleagues: `${colleagues.join(',')},`, category });
