/** The two texts in which a document's lines travel: the application writes one and reads the other. */
import { vehiclesOf, type Client } from '../../world/clients';
import type { World } from '../../world/world';
import type { Mode } from './catalogue';
import type { Line } from './records';

/** "2|SIM card|||1500|P|P|SIM|3000#": the total at the end is the writer's own sum. */
export const readItems = (items = ''): Line[] =>
  items
    .split('#')
    .filter((record) => record.trim())
    .map((record) => {
      const [qty, name = '', details = '', vehicles, price, mode, usage = '', code = ''] = record.split('|');
      return {
        qty: Number(qty) || 0,
        name,
        details,
        vehicles: Number(vehicles) || 0,
        price: Number(price) || 0,
        mode: (mode || 'P') as Mode,
        usage,
        code,
      };
    });

/** Ends in the names of the vehicles where the other text has the total. */
export const itemsText = (world: World, client: Client, lines: readonly Line[]) =>
  lines
    .map(({ qty, name, details, vehicles, price, mode, usage, code }) =>
      [qty, name, details, vehicles || '', price, mode, usage, code, tagsOf(world, client, vehicles)].join('|'),
    )
    .join('*');

export function tagsOf(world: World, { id }: Client, count: number): string {
  const account = world.accounts.find((one) => one.id === id);
  const vehicles = account ? world.fleet(account).vehicles.slice(0, count) : vehiclesOf(id, count);
  return vehicles.map(({ tag }) => tag).join(', ');
}
