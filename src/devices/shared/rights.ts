import { config } from '@/config';
import { useAuth, type SessionUser } from '@/core/session/session_context';

/**
 * Main users and everybody of the operator's own account may change what the platform shares: gateways, mail hosts,
 * odometers and device profiles. The server decides in the end.
 */
export const mayAdminister = (user: SessionUser | null) =>
  user !== null && (user.accid === config.operatorAccountId || user.subid <= 0);

export const useMayAdminister = () => mayAdminister(useAuth().user);
