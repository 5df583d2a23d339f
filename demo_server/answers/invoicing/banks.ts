import { OPERATOR, PARTNER } from '../../world/accounts';
import type { Bank } from './records';

const bank = (id: number, owner: number, name: string, rib: string, manager: string, phone: string): Bank => ({
  ...{ id, owner, name, rib, manager, phone, editable: false },
});

// prettier-ignore
export const BANKS: readonly Bank[] = [
  bank(51, PARTNER, 'Banque du Wouri', '10005 00012 03847561290 41', 'Solange Ebongue', '+237233420051'),
  bank(52, PARTNER, 'Crédit du Littoral', '10029 00207 11420036915 08', 'Hervé Tchoumi', '+237233420052'),
  bank(53, PARTNER, 'Mobile Money', '', 'Carine Abena', '+237670000053'),
  { ...bank(54, PARTNER, 'Caisse Akwa', '', 'Comptable', '+237670000054'), editable: true },
  bank(11, OPERATOR, 'Banque Atlantique du Golfe', '10033 00101 90215574380 66', 'Victor Sadi', '+237233420011'),
  bank(12, OPERATOR, 'Mobile Money', '', 'Lydie Wandji', '+237670000012'),
  bank(13, OPERATOR, 'Caisse centrale', '', 'Lydie Wandji', '+237670000013'),
];

/** Where money paid in this way arrives. */
export function bankFor(owner: number, method: number, payment: number): number {
  const [first, second, mobile, cash] = owner === PARTNER ? [51, 52, 53, 54] : [11, 11, 12, 13];
  if (method === 3) return cash ?? 0;
  if (method === 4) return mobile ?? 0;
  return (payment % 3 ? first : second) ?? 0;
}
