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

/** What was set last, by whom, and what each owner has set. Earlier versions kept no owners. */
interface Kept extends Sealed {
  owner?: string;
  owners?: Record<string, Sealed>;
}

const KEY_ENTRY = ' key';
const memory = new Map<string, string>();
let opening: Promise<Vault | undefined> | undefined;

/** What this page has read or set, by its service. */
const held = new Map<string, Sealed>();

const personOf = (owner?: string) => owner?.split(' ')[0];

/**
 * A page that has read a secret holds it in many places: all of them go once its person has removed it in another window.
 * Somebody else's page puts its own back, and goes on.
 */
const windows = 'BroadcastChannel' in globalThis ? new BroadcastChannel('secure-store') : undefined;
if (windows) {
  windows.onmessage = ({ data: [service, owner] }: MessageEvent<[string, string?]>) => {
    const own: string | undefined = sessionStorage[service];
    const sealed = held.get(service);
    if (personOf(own) === personOf(owner)) reload();
    else if (own !== undefined && sealed)
      void vault()
        .then((open) => open && keep(service, own, sealed, open))
        .catch(() => undefined);
  };
}

/** Without a network there would be no page any more. */
function reload() {
  held.clear();
  if (navigator.onLine) location.reload();
  else addEventListener('online', () => location.reload(), { once: true });
}

function keep(service: string, owner: string, sealed: Sealed, { database }: Vault) {
  held.set(service, sealed);
  // The window keeps no more than the name, so that a removal leaves no secret anywhere.
  sessionStorage[service] = owner;
  const change = (kept?: Kept): Kept => ({ ...sealed, owner, owners: { ...kept?.owners, [owner]: sealed } });
  return update(service, change, database);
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
    if (!kept) {
      return null;
    }
    // The window is this owner's from now on, whoever else signs in or out.
    const owner: string = (sessionStorage[service] ??= kept.owner ?? '');
    const sealed = kept.owners?.[owner] ?? (kept.owner === undefined ? kept : undefined);
    if (!sealed) {
      return null;
    }
    held.set(service, sealed);
    return unseal(sealed, open.key);
  },
  async set(service, secret, owner = '') {
    const open = await vault();
    if (!open) {
      memory.set(service, secret);
      return;
    }
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, open.key, new TextEncoder().encode(secret));
    await keep(service, owner, { iv, data }, open);
  },
  async remove(service) {
    const open = await vault();
    memory.delete(service);
    held.delete(service);
    if (open) {
      await del(service, open.database);
    }
    windows?.postMessage([service, sessionStorage[service]]);
  },
};
