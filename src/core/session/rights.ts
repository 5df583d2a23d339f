import { config } from '@/config';

import { useAuth, type SessionUser } from './session_context';

/** The platform's own account. While the setting names none, nobody is the operator. */
export const isOperator = (user: Pick<SessionUser, 'accid'> | null) =>
  user !== null && config.operatorAccountId > 0 && user.accid === config.operatorAccountId;

export const isMainUser = (user: SessionUser | null) => user !== null && user.subid <= 0;

/** Main users and everybody of the operator's account may change what the platform shares; the server decides in the end. */
export const mayAdminister = (user: SessionUser | null) => isOperator(user) || isMainUser(user);

/** What every customer's work depends on: the operator's main user alone. */
export const mayRunPlatform = (user: SessionUser | null) => isOperator(user) && isMainUser(user);

export const useMayAdminister = () => mayAdminister(useAuth().user);

export const useMayRunPlatform = () => mayRunPlatform(useAuth().user);
