import { tokenStorage } from '@/core/server/credentials';

const maskToken = (token: string) => (token ? `${token.slice(0, 12)}…(${token.length}c)` : '');
const maskSession = (session: string) => (session ? `${session.slice(0, 10)}…` : '');

async function readIdentity() {
  const [account, sub, session, token] = await Promise.all([
    tokenStorage.getAccId(),
    tokenStorage.getSubId(),
    tokenStorage.getSession(),
    tokenStorage.get(),
  ]);
  return { account, sub, session, token: token ?? '' };
}

/** Whom the device would sign in as, in short. Its secrets are never shown whole. */
export async function identitySummary(): Promise<string> {
  const { account, sub, session, token } = await readIdentity();
  const [partner, pti] = await Promise.all([tokenStorage.getPartner(), tokenStorage.getPti()]);
  const secrets = `token=${maskToken(token) || 'VIDE'} sess=${maskSession(session) || 'VIDE'}`;
  return `acc=${account} sub=${sub} partner=${partner} pti=${pti} ${secrets}`;
}

/** The line that signs the socket in, and how it may be shown. */
export async function loginLine(): Promise<{ line: string; shown: string }> {
  const { account, sub, session, token } = await readIdentity();
  const lineWith = (...secrets: string[]) => ['ACNT', account, sub > 0 ? 1 : 0, ...secrets, sub].join('|');
  return { line: lineWith(session, token), shown: lineWith(maskSession(session), maskToken(token)) };
}
