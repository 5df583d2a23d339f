/** What the platform does for each customer's account. */
import { refused, type Answers } from '../../context';
import type { Client } from '../../world/clients';
import { perWorld } from '../../world/kept';
import { chance } from '../../world/random';
import { DONE } from '../messaging/records';
import { administering, onCustomer } from './customers';

/**
 * The picker numbers these from 1, but an update must send the name.
 */
const SKINS = ['torvane', 'torvane-night', 'levant', 'security', 'classic'];

/**
 * Kept settings refer to modules by position, counted from 1, so a new one belongs at the end;
 * inserting it earlier would shift the meaning of stored choices. By default a customer gets the
 * first 2 + 3 × packageId: package 3 opens 11 of the 14.
 */
const MODULES = [
  ...['Géolocalisation', 'Rapports', 'Carburant', 'Caméras', 'Maintenance', 'Conducteurs', 'Zones et alertes'],
  ...['Rondes des gardiens', 'Expéditions', 'Messagerie', 'Factures', 'Organiseur', 'Paie', 'Pointage'],
];

interface Settings {
  host: string;
  /**
   * Positions in MODULES joined by commas, such as "1,2,3".
   */
  modules: string;
  /** Months; 0 where nobody has chosen. */
  purge: number;
  /**
   * Ids of the accounts that may look at the fleet.
   */
  sharing: readonly number[];
  gateway: number;
}

/**
 * Has an entry only after an update. Until then the defaults are worked out on each request and
 * follow the client's package and vehicles.
 */
const settings = perWorld(() => new Map<Client, Settings>());

/** The larger ones have more, and some let their insurer look at the fleet. */
const usual = ({ corporate, id, packageId, partner, vehicles }: Client): Settings => ({
  host: chance(id, 830) < 0.2 ? 'levant' : '',
  modules: MODULES.map((_, place) => place + 1)
    .slice(0, 2 + packageId * 3)
    .join(','),
  purge: corporate ? (vehicles > 12 ? 12 : 6) : 0,
  sharing: vehicles > 20 ? [partner, 20_001 + (id % 900)] : [],
  gateway: chance(id, 831) < 0.2 ? 3 : 0,
});

const named = (names: readonly string[]) => ({ rows: names.map((name, place) => ({ id: String(place + 1), name })) });

export const settingsAnswers: Answers = {
  'plug/AccountSetting/hosts': administering(() => named(SKINS)),
  'plug/AccountSetting/modules': administering(() => named(MODULES)),
  'plug/AccountSetting/request': onCustomer((client, { world }) => {
    // The gateway is taken out because the form knows it as gateway_id, in text.
    const { gateway, ...kept } = settings(world).get(client) ?? usual(client);
    const about = { id: client.id, acctype: Number(client.corporate), name: client.person, cmpname: client.company };
    return { rows: [{ ...about, ...kept, gateway_id: String(gateway) }] };
  }),
  'plug/AccountSetting/update': onCustomer((client, { params, world }) => {
    const { host = '', modules = '', sharing = '' } = params;
    const kept = settings(world).get(client) ?? usual(client);
    // A host that is not sent becomes an empty text and is refused too.
    if (!SKINS.includes(host)) return refused(`The skin "${host}" does not exist.`);
    // Only purge keeps its former value when it is not sent; modules and sharing become empty, and
    // the gateway 0.
    const purge = params.purge === undefined ? kept.purge : Number(params.purge);
    // Empty parts are dropped first, as they would otherwise turn into account 0.
    const accounts = sharing.split(',').filter(Boolean).map(Number);
    settings(world).set(client, { host, modules, purge, sharing: accounts, gateway: Number(params.gateway_id) || 0 });
    return DONE;
  }),
};
