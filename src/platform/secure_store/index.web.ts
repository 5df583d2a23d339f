import { createStore, del, get, update, type UseStore } from 'idb-keyval';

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

/** What was set last, by whoever it was, and what each owner has set. */
interface Kept extends Sealed {
  owners?: Record<string, Sealed>;
}

const KEY_ENTRY = ' key';
const memory = new Map<string, string>();
let opening: Promise<Vault | undefined> | undefined;

/** A page that has read a secret holds it in many places: all of them go once another window has removed it. */
const windows = new BroadcastChannel('secure-store');
windows.onmessage = () => location.reload();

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
    return kept ? unseal(kept.owners?.[sessionStorage[service]] ?? kept, open.key) : null;
  },
  async set(service, secret, owner = '') {
    const open = await vault();
    if (!open) {
      memory.set(service, secret);
      return;
    }
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, open.key, new TextEncoder().encode(secret));
    const sealed = { iv, data };
    // The window keeps no more than the name, so that a removal leaves no secret anywhere.
    sessionStorage[service] = owner;
    const change = (kept?: Kept): Kept => ({ ...sealed, owners: { ...kept?.owners, [owner]: sealed } });
    await update(service, change, open.database);
  },
  async remove(service) {
    const open = await vault();
    memory.delete(service);
    if (open) {
      await del(service, open.database);
    }
    windows.postMessage('');
  },
};
