import { clientsOf } from '../../world/clients';
import { perWorld } from '../../world/kept';
import type { World } from '../../world/world';
import { balanceOf } from './money';
import { seedBooks } from './seed';

export * from './records';

export const ledgerOf = perWorld(seedBooks);

/** What somebody owes who stands in the books; undefined for everybody else. */
export function owedBy(world: World, id: number): number | undefined {
  const client = clientsOf(world).find((one) => one.id === id);
  return client && balanceOf(ledgerOf(world), client);
}
