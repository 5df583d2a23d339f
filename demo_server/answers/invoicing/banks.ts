/*
 * Holds the banks and cash boxes of two companies and chooses the one that a payment goes to.
 * `bankFor` takes the company's entry in PURSES and returns an id, which must also stand in BANKS
 * under the same owner.
 */
import { OPERATOR, PARTNER } from '../../world/accounts';
import type { Bank } from './records';

// prettier-ignore
const bank = (id: number, owner: number, name: string, opening: number, rib: string, manager: string, phone: string): Bank => ({ id, owner, name, opening, rib, manager, phone, editable: false,
});

// prettier-ignore
export const BANKS: readonly Bank[] = [
  bank(51, PARTNER, 'Banque du Wouri', 18_482_300, '10005 00012 03847561290 41', 'Solange Ebongue', '+237233420051'),
  bank(52, PARTNER, 'Crédit du Littoral', 7_915_750, '10029 00207 11420036915 08', 'Hervé Tchoumi', '+237233420052'),
  bank(53, PARTNER, 'Mobile Money', 412_600, '', 'Carine Abena', '+237670000053'),
  { ...bank(54, PARTNER, 'Caisse Akwa', 687_450, '', 'Comptable', '+237670000054'), editable: true },
  bank(11, OPERATOR, 'Banque Atlantique du Golfe', 148_204_900, '10033 00101 90215574380 66', 'Victor Sadi', '+237233420011'),
  bank(12, OPERATOR, 'Mobile Money', 1_204_300, '', 'Lydie Wandji', '+237670000012'),
  bank(13, OPERATOR, 'Caisse centrale', 2_865_200, '', 'Lydie Wandji', '+237670000013'),
];

/** What a company has its banks for. */
export const PURSES = {
  [PARTNER]: { main: 51, second: 52, mobile: 53, cash: 54 },
  [OPERATOR]: { main: 11, second: 11, mobile: 12, cash: 13 },
} as const;

/** Where money paid in this way arrives. */
export function bankFor(owner: keyof typeof PURSES, method: number, payment: number): number {
  const { cash, main, mobile, second } = PURSES[owner];
  if (method === 3) return cash;
  if (method === 4) return mobile;
  // Other methods are spread by the payment's number: 7 leaves 1 when divided by 3 and goes to
  // `main`, 9 leaves 0 and goes to `second`. For OPERATOR both are bank 11.
  return payment % 3 ? main : second;
}
