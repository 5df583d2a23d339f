import { text } from '@/core/server/read';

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

/** A right is granted in so many words, and by nothing that merely looks like it. */
const isGranted = (value: unknown) => value === true || ['1', 'true'].includes(text(value));

export async function getAccess(): Promise<OrganizerAccess> {
  const [row] = (await orgRead('ActivitiesFeedback', 'access')).rows;
  if (!row) return FALLBACK_ACCESS;
  return {
    supported: true,
    isAdmin: isGranted(row.isadmin),
    level: text(row.level) || 'member',
    canFilterClient: isGranted(row.canfilterclient),
    canFilterClassification: isGranted(row.canfilterclassification),
  };
}
