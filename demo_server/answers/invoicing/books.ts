import { PARTNER } from '../../world/accounts';
import { clientsOf } from '../../world/clients';
import { perWorld } from '../../world/kept';
import type { World } from '../../world/world';
import { balanceOf } from './money';
import { INVOICE } from './records';
import { seedBooks } from './seed';

export * from './records';

export const ledgerOf = perWorld(seedBooks);

/** The partner's last invoice of which nothing is paid, nor recorded as paid. Which one it is changes with the hour. */
export function openInvoice(world: World) {
  const { documents, payments } = ledgerOf(world);
  const touched = new Set(payments.flatMap(({ invoices }) => invoices.split(',')));
  return documents.findLast(
    ({ client, number, type, valid, vat }) =>
      client.partner === PARTNER && type === INVOICE && valid && vat && !touched.has(String(number)),
  )!;
}

/** What somebody owes who stands in the books; undefined for everybody else. */
export function owedBy(world: World, id: number): number | undefined {
  const client = clientsOf(world).find((one) => one.id === id);
  return client && balanceOf(ledgerOf(world), client);
}
