import { number, record, rows, text, type Row } from '@/core/server/read';
import { compareNames } from '@/kit/values/order';

import { FUEL, fuelRead, read } from './requests';

/** An account that the signed-in one looks after. */
export interface IotClient {
  userid: number;
  client: string;
}

export interface FleetClient extends IotClient {
  /** How many vehicles it has. */
  vehicules: number;
}

const readClient = (row: Row): IotClient => ({ userid: number(row.userid), client: text(row.client) });

/** Whatever client is chosen, these are the signed-in account's own. */
const OWN = { client_userid: 0 };

export const listIotClients = async () =>
  (await read('iot_clients', OWN)).map((row): FleetClient => ({
    ...readClient(row),
    vehicules: number(row.vehicules),
  }));

const listFuelClients = async () => rows(record(await fuelRead(FUEL.monitoring, 'fuel_clients', OWN))).map(readClient);

/** Those of both plug-ins, by name. One that cannot be read leaves the other's; without either there is no answer. */
export async function listScopeClients(): Promise<IotClient[]> {
  const lists = await Promise.allSettled([listFuelClients(), listIotClients()]);
  const known = lists.filter((one) => one.status === 'fulfilled').map(({ value }) => value);
  if (!known.length) throw (lists[0] as PromiseRejectedResult).reason;
  const clients = new Map<number, IotClient>();
  for (const client of known.flat()) if (!clients.has(client.userid)) clients.set(client.userid, client);
  return [...clients.values()].sort((one, other) => compareNames(one.client, other.client));
}
