import { fields, integer, text } from '@/core/server/read';

import { tellApart } from '../shared/employee_name';
import { orgRead, orgWrite } from './requests';

export type OrganizerEmployee = ReturnType<typeof readEmployee>;
const readEmployee = fields({
  /** `MAIN_ACCOUNT`, or a sub-user's. Lists with totals have them under `EVERYBODY`. */
  id: integer,
  fullname: text,
  /** A classification, 0 for none. */
  category: integer,
  /** Whose activities he sees. */
  colleagues: readIds,
  /** Unread observations, where the server counts them. */
  totalnew: (value) => integer(value, undefined),
});

/** The id that stands for all employees, in lists and in questions. */
export const EVERYBODY = -1;
export const MAIN_ACCOUNT = 0;

const PLUG = 'Employees';

export async function listEmployees({ totals = true } = {}): Promise<OrganizerEmployee[]> {
  return tellApart((await orgRead(PLUG, 'list', { treemode: Number(totals) })).rows.map(readEmployee));
}

/** Each id once, in its first place. */
function readIds(joined: unknown) {
  const ids = text(joined)
    .split(',')
    .map((piece) => integer(piece, -1));
  return [...new Set(ids.filter((id) => id >= 0))];
}

export const updateRole = ({ id, colleagues, category }: Pick<OrganizerEmployee, 'id' | 'colleagues' | 'category'>) =>
  orgWrite(PLUG, 'update', { id, colleagues: `${colleagues.join(',')},`, category });
