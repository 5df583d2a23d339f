import { CREDENTIAL_KEYS, tokenStorage } from '@/core/server/credentials';
import { integer } from '@/core/server/read';
import type { SessionUser } from '@/core/session/session_context';

/** Under which the guard's work is kept. The main user has several numbers for none. */
export const guardKeyOf = ({ accid, subid }: Pick<SessionUser, 'accid' | 'subid'>) => `${accid}:${Math.max(0, subid)}`;

/** The same for the account that requests speak for now. */
export const guardKeyOfRequests = () =>
  guardKeyOf({
    accid: integer(tokenStorage.syncGet(CREDENTIAL_KEYS.ACC_ID)),
    subid: integer(tokenStorage.syncGet(CREDENTIAL_KEYS.SUB_ID)),
  });
