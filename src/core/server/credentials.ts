import { secureStore } from '@/platform/secure_store';
import { storage } from '@/platform/storage';

import { createStore } from '../state/store';
import { integer, parseJson, record, text, type Row } from './read';

/** Where each credential is kept, and the name it is read by with `syncGet`. */
export const CREDENTIAL_KEYS = {
  TOKEN: 'torvane_token',
  ACC_ID: 'torvane_accid',
  SUB_ID: 'torvane_subid',
  PARTNER: 'torvane_partner',
  S_PARTNER: 'torvane_spartner',
  PTI: 'torvane_pti',
  PSI: 'torvane_psi',
  SESSION: 'torvane_session',
} as const;

const { TOKEN, SESSION, ...IDENTIFIERS } = CREDENTIAL_KEYS;
const KEYS = Object.values(CREDENTIAL_KEYS);
type CredentialKey = (typeof CREDENTIAL_KEYS)[keyof typeof CREDENTIAL_KEYS];

const SERVICE = 'torvane_passager_secrets';

export interface Credentials {
  token: string;
  accountId: number;
  subId: number;
  partner?: number;
  sessionPartner?: number;
  pti?: number;
  psi?: number;
  session?: string;
}

let copy = new Map<string, string>();
/** Raised whenever the copy is given other values than storage would give, so that an older read leaves it alone. */
let writes = 0;
const generation = createStore(0);

/** Changes whenever requests begin to speak for another account or sub-user, or for none. */
export const accountGeneration = generation.get;
/** Tells each such change at once, before the screens learn of it. */
export const onAccountChange = generation.subscribe;

const isOtherAccount = (next: Map<string, string>) =>
  [IDENTIFIERS.ACC_ID, IDENTIFIERS.SUB_ID].some((key) => next.get(key) !== copy.get(key));

function replaceCopy(next: Map<string, string>) {
  const moved = isOtherAccount(next);
  copy = next;
  if (moved) generation.set(generation.get() + 1);
}

/** Storage work runs one after the other: a read between two halves of a write would mix two accounts. */
let pending: Promise<unknown> = Promise.resolve();
function inTurn<T>(work: () => Promise<T>): Promise<T> {
  const result = pending.then(work);
  pending = result.catch(() => undefined);
  return result;
}

/** The session's credentials: kept on the device, with a copy in memory that requests read without waiting. */
export const tokenStorage = {
  get: async (): Promise<string | null> => (await readKept(TOKEN)) || null,
  getSession: async (): Promise<string> => (await readKept(SESSION)) ?? '',
  getAccId: () => readInteger(IDENTIFIERS.ACC_ID, 0),
  getSubId: () => readInteger(IDENTIFIERS.SUB_ID, -1),
  getPartner: () => readInteger(IDENTIFIERS.PARTNER, 0),
  getSessionPartner: () => readInteger(IDENTIFIERS.S_PARTNER, 0),
  getPti: () => readInteger(IDENTIFIERS.PTI, 0),
  getPsi: () => readInteger(IDENTIFIERS.PSI, -1),

  /** Stores the credentials; requests use them from `updateCache` on. */
  set(credentials: Credentials): Promise<void> {
    return inTurn(async () => {
      const { token, session = '', accountId, subId } = credentials;
      const identifiers = identifiersOf(credentials);
      // Whose token it is stands beside it: another window of the browser may write its own identifiers at any moment.
      const secrets = JSON.stringify({ token, session, ...Object.fromEntries(identifiers) });
      const account = `_${accountId}_${subId}`;
      // A partner is the same person in a client's account.
      const person = credentials.pti! > 0 ? `_${credentials.pti}_-1` : account;
      await Promise.all([
        secureStore.set(SERVICE, secrets, `${person} ${account}`).catch(() => undefined),
        ...identifiers.map(([key, value]) => storage.set(key, value)),
        storage.remove(TOKEN, SESSION),
      ]);
    });
  },
  clear(): Promise<void> {
    return inTurn(async () => {
      await Promise.all([secureStore.remove(SERVICE).catch(() => undefined), storage.remove(...KEYS)]);
    });
  },

  syncGet: (key: CredentialKey): string => copy.get(key) ?? '',
  updateCache(credentials: Credentials) {
    writes += 1;
    const next = new Map([...copy, ...identifiersOf(credentials), [TOKEN, credentials.token]]);
    if (credentials.session) next.set(SESSION, credentials.session);
    replaceCopy(next);
  },
  clearCache() {
    writes += 1;
    replaceCopy(new Map());
  },
  /** Fills the copy from storage, unless a sign-in, switch or sign-out has changed the copy meanwhile. */
  loadCache(): Promise<void> {
    const begun = writes;
    return inTurn(async () => {
      const secrets = await readSecrets();
      const read = await Promise.all(KEYS.map(async (key) => [key, await readKept(key, secrets)] as const));
      const kept = new Map(read.filter((pair): pair is [CredentialKey, string] => Boolean(pair[1])));
      if (kept.has(TOKEN) && !secrets[TOKEN]) await moveToSecureStore(kept);
      if (begun !== writes) return;
      const next = new Map([...copy, ...kept]);
      // Somebody else has signed in from another window of the browser. This one still shows its own account.
      if (copy.has(TOKEN) && isOtherAccount(next)) return;
      replaceCopy(next);
    });
  },
};

/** Credentials that an earlier version kept in the clear. They stay there while the secure store refuses them. */
async function moveToSecureStore(kept: Map<CredentialKey, string>) {
  try {
    await secureStore.set(SERVICE, JSON.stringify({ token: kept.get(TOKEN), session: kept.get(SESSION) }));
  } catch {
    return;
  }
  await storage.remove(TOKEN, SESSION);
}

/** An earlier version kept no identifiers there. */
async function readSecrets(): Promise<Row> {
  const { token, session, ...identifiers } = record(parseJson(await secureStore.get(SERVICE).catch(() => null)));
  return { ...identifiers, [TOKEN]: token, [SESSION]: session };
}

const readKept = async (key: CredentialKey, secrets?: Row) =>
  text((secrets ?? (await readSecrets()))[key]) || storage.get(key);

const readInteger = async (key: CredentialKey, missing: number) => integer(await readKept(key), missing);

function identifiersOf(credentials: Credentials): [string, string][] {
  const { accountId, subId, partner = 0, sessionPartner = 0, pti = 0, psi = -1 } = credentials;
  return [
    [IDENTIFIERS.ACC_ID, String(accountId)],
    [IDENTIFIERS.SUB_ID, String(subId)],
    [IDENTIFIERS.PARTNER, String(partner)],
    [IDENTIFIERS.S_PARTNER, String(sessionPartner)],
    [IDENTIFIERS.PTI, String(pti)],
    [IDENTIFIERS.PSI, String(psi)],
  ];
}
