import { flag, text } from '@/core/server/read';

import { orgRead } from './requests';

/** What the organizer lets its user do. */
export interface OrganizerAccess {
  /** The server knows of rights; only then are activities filtered. */
  supported: boolean;
  isAdmin: boolean;
  /** "member", "manager" or "admin". */
  level: string;
  canFilterClient: boolean;
  canFilterClassification: boolean;
}

export const FALLBACK_ACCESS: OrganizerAccess = {
  supported: false,
  isAdmin: false,
  level: 'member',
  canFilterClient: true,
  canFilterClassification: false,
};

export async function getAccess(): Promise<OrganizerAccess> {
  const [row] = (await orgRead('ActivitiesFeedback', 'access')).rows;
  if (!row) return FALLBACK_ACCESS;
  return {
    supported: true,
    isAdmin: flag(row.isadmin),
    level: text(row.level) || 'member',
    canFilterClient: flag(row.canfilterclient),
    canFilterClassification: flag(row.canfilterclassification),
  };
}
