import { authApi } from '@/core/session/auth_api';

/** The web session may have been renewed since the sign-in; asking for it first keeps it alive. */
export async function liveSession() {
  await authApi.getLS();
  return authApi.getLiveSessionId();
}
