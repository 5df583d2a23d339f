import { createStore, get, update, type UseStore } from 'idb-keyval';

import type { SecureStore } from './types';

/**
 * Secrets lie encrypted in the browser's database. Their key lies there too, but as an object that the browser uses
 * without ever handing out its bytes, so that neither a script nor a copy of the storage's texts reveals a secret.
 */
interface Vault {
  database: UseStore;
  key: CryptoKey;
}

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/** What each owner has set, and who was the last. An earlier version kept what was set last beside it. */
interface Kept extends Partial<Sealed> {
  last?: string;
  owners?: Record<string, Sealed>;
}

const KEY_ENTRY = ' key';
const memory = new Map<string, string>();
let opening: Promise<Vault | undefined> | undefined;

/** An owner's name begins with the person's. */
const personOf = (owner = '') => owner.split(' ')[0];

/** A page that has read a secret holds it in many places: all of them go once its person signs out in another window. */
const windows = 'BroadcastChannel' in globalThis ? new BroadcastChannel('secure-store') : undefined;
if (windows) {
  windows.onmessage = ({ data: [service, gone] }: MessageEvent<[string?, string?]>) => {
    // An earlier version names nobody.
    if (!service || personOf(sessionStorage[service]) === gone) location.reload();
  };
}

/** Undefined in a page without database or cryptography (an insecure address, some private windows): memory serves. */
function vault() {
  opening ??= openVault().catch(() => undefined);
  return opening;
}

async function openVault(): Promise<Vault> {
  const database = createStore('secure-store', 'secrets');
  let key = await get<CryptoKey>(KEY_ENTRY, database);
  if (!key) {
    const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    // Another tab may have made one meanwhile; the first stays.
    await update<CryptoKey>(KEY_ENTRY, (present) => present ?? made, database);
    key = (await get<CryptoKey>(KEY_ENTRY, database)) ?? made;
  }
  return { database, key };
}

async function unseal(sealed: Sealed, key: CryptoKey) {
  try {
    return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.iv }, key, sealed.data));
  } catch {
    // Damaged, or sealed under a key that is gone: nobody can read it any more.
    return null;
  }
}

export const secureStore: SecureStore = {
  async get(service) {
    const open = await vault();
    if (!open) {
      return memory.get(service) ?? null;
    }
    const kept = await get<Kept>(service, open.database);
    const last = kept?.last ?? '';
    // A new window belongs, from now on, to whoever was the last. One that has an owner keeps it: the secret may be on its
    // way here, or gone with a sign-out. Only one of the same person takes its place.
    const own: string = (sessionStorage[service] ||= last);
    const owner = personOf(own) === personOf(last) && !kept?.owners?.[own] ? last : own;
    const sealed = kept?.owners?.[owner] ?? (own ? undefined : (kept as Sealed | undefined));
    return sealed?.data ? unseal(sealed, open.key) : null;
  },
  async set(service, secret, owner = '') {
    // The window keeps no more than the name, so that a removal leaves no secret anywhere.
    sessionStorage[service] = owner;
    const open = await vault();
    if (!open) {
      memory.set(service, secret);
      return;
    }
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, open.key, new TextEncoder().encode(secret));
    const change = (kept?: Kept): Kept => ({ last: owner, owners: { ...kept?.owners, [owner]: { iv, data } } });
    await update(service, change, open.database);
  },
  async remove(service) {
    const open = await vault();
    const gone = personOf(sessionStorage[service]);
    memory.delete(service);
    if (open) {
      const change = ({ owners = {} }: Kept = {}): Kept => {
        for (const owner in owners) if (personOf(owner) === gone) delete owners[owner];
        return { owners };
      };
      await update(service, change, open.database);
    }
    windows?.postMessage([service, gone]);
  },
};
