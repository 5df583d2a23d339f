import { CREDENTIAL_KEYS, tokenStorage } from '@/core/server/credentials';
import { number, record, text } from '@/core/server/read';
import { registerCache } from '@/core/state/caches';
import { useStore } from '@/core/state/store';
import { storedRecord, useStored } from '@/core/state/stored_record';

/** The client account that the fuel and IoT screens work for; id 0 is the signed-in account itself. */
export interface IotClientScope {
  id: number;
  name: string;
}

interface Stored extends IotClientScope {
  /** Who chose the client. An earlier version stored the account alone, whoever of its people it was. */
  owner: string;
}

const OWN: Stored = { id: 0, name: '', owner: '' };

const stored = storedRecord<Stored>('iot.scope.client', {
  read(value) {
    const { id, name, owner } = record(value);
    return number(id) > 0 ? { id: number(id), name: text(name), owner: text(owner) || accountId() } : undefined;
  },
  missing: OWN,
});

const accountId = () => tokenStorage.syncGet(CREDENTIAL_KEYS.ACC_ID);
const personId = () => `${accountId()}/${Math.max(0, Number(tokenStorage.syncGet(CREDENTIAL_KEYS.SUB_ID)))}`;

/** Somebody else's choice counts for nothing, from the moment that requests speak for this person. */
export function getIotScope(): IotClientScope {
  const scope = stored.get();
  return !scope.owner || !accountId() || [accountId(), personId()].includes(scope.owner) ? scope : OWN;
}

export const getIotClientId = () => getIotScope().id;

/** The scope once the device has said what it keeps. Every request waits for that. */
export async function hydrateIotScope(): Promise<IotClientScope> {
  await stored.load();
  return getIotScope();
}

export function setIotScope({ id, name }: IotClientScope) {
  void stored.change(() => ({ id, name, owner: personId() }));
}

/** Goes ahead of a request's own parameters, which can name a client themselves. */
export const scopeParam = ({ id }: IotClientScope) => (id > 0 ? { client_userid: id } : {});

registerCache(() => {
  if (stored.get().id && getIotScope() === OWN) setIotScope(OWN);
});

/** The scope as it is chosen; undefined until the device has answered. */
export function useIotScope(): IotClientScope | undefined {
  const [, , isKnown] = useStored(stored);
  const scope = useStore({ get: getIotScope, subscribe: stored.subscribe });
  return isKnown ? scope : undefined;
}
