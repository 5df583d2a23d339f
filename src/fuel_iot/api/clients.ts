import { fields, number, rows, text } from '@/core/server/read';
import { registerCache } from '@/core/state/caches';
import { whileCurrent } from '@/core/state/current';
import { createStore } from '@/core/state/store';
import { compareNames } from '@/kit/values/order';

import { FUEL, fuelRead, read } from './requests';

/** An account that the signed-in one looks after. */
export type IotClient = ReturnType<typeof readClient>;
const readClient = fields({ userid: number, client: text });

const readFleetClient = fields({
  userid: number,
  client: text,
  /** How many vehicles it has. */
  vehicules: number,
});

/** Whatever client is chosen, these are the signed-in account's own. */
const OWN = { client_userid: 0 };

export const listIotClients = async () => (await read('iot_clients', OWN)).map(readFleetClient);

const listFuelClients = async () => rows(await fuelRead(FUEL.monitoring, 'fuel_clients', OWN)).map(readClient);

/** As they were read last: the next screen opens with them, so that nothing on it moves when they come again. */
export const scopeClients = createStore<readonly IotClient[]>([]);
registerCache(() => scopeClients.set([]));

/** Those of both plug-ins, by name. One that cannot be read leaves the other's; without either there is no answer. */
export async function listScopeClients(): Promise<IotClient[]> {
  const current = whileCurrent();
  const lists = await Promise.allSettled([listFuelClients(), listIotClients()]);
  const known = lists.filter((one) => one.status === 'fulfilled').map(({ value }) => value);
  if (!known.length) throw (lists[0] as PromiseRejectedResult).reason;
  const clients = new Map<number, IotClient>();
  for (const client of known.flat()) if (!clients.has(client.userid)) clients.set(client.userid, client);
  const sorted = [...clients.values()].sort((one, other) => compareNames(one.client, other.client));
  if (current()) scopeClients.set(sorted);
  return sorted;
}
