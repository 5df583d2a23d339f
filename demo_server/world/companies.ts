/*
 * Decides what a customer's fleet is made of. `COMPANIES` gives each client a trade, the trade
 * lists its groups with a vehicle kind and a share, and `groupPlace` turns a vehicle's number into
 * a place in that list. The shares of a trade must add up to 100, because `groupPlace` takes them
 * in turn from a number below 100 and finds no group if something is left over.
 */
import { KINDS, type Kind } from './kinds';

const { ambulance, bus, car, patrol, taxi, truck, van } = KINDS;

/** A company's vehicle groups, each with its share of the fleet in percent. */
export type Trade = readonly (readonly [group: string, kind: Kind, share: number])[];

// prettier-ignore
export const TRADES = {
  mixed: [['City taxis', taxi, 38], ['Deliveries', van, 28], ['Trucks', truck, 20], ['Management', car, 14]],
  haulage: [['Trucks', truck, 70], ['Vans', van, 20], ['Management', car, 10]],
  delivery: [['Deliveries', van, 75], ['Sales', car, 25]],
  taxis: [['Taxis', taxi, 90], ['Management', car, 10]],
  building: [['Site trucks', truck, 60], ['Crew vans', van, 25], ['Site managers', car, 15]],
  rental: [['Rental cars', car, 70], ['Rental vans', van, 30]],
  passengers: [['Buses', bus, 75], ['Staff cars', car, 25]],
  care: [['Ambulances', ambulance, 70], ['Home visits', car, 30]],
  security: [['Patrols', patrol, 80], ['Supervisors', car, 20]],
  service: [['Technicians', van, 75], ['Management', car, 25]],
  office: [['Company cars', car, 100]],
} satisfies Record<string, Trade>;

/** The partner's clients. */
export const COMPANIES: readonly (readonly [name: string, trade: keyof typeof TRADES])[] = [
  ['Transports du Levant', 'haulage'],
  ['Pharma Express', 'delivery'],
  ['Boulangerie Kassa', 'delivery'],
  ['Taxis de la Lagune', 'taxis'],
  ['Ciments Belle-Rive', 'building'],
  ['Location Makéa', 'rental'],
  ['École des Arts', 'passengers'],
  ['Clinique du Baobab', 'care'],
  ['Froid Service', 'service'],
  ['Chantiers Owona', 'building'],
  ['Brasserie du Levant', 'delivery'],
  ['Courrier Rapide', 'delivery'],
  ['Bois du Fleuve', 'haulage'],
  ['Cacao Penda', 'haulage'],
  ['Sécurité Njoya', 'security'],
  ['Eau Claire', 'delivery'],
  ['Gaz Ndogali', 'delivery'],
  ['Meubles Fotso', 'delivery'],
  ['Imprimerie du Port', 'delivery'],
  ['Ambulances Vie', 'care'],
  ['Voyages Palmiers', 'passengers'],
  ['Marché en ligne', 'delivery'],
  ['Électricité Sadi', 'service'],
  ['Ferme Bonakoro', 'haulage'],
  ['Nettoyage Net', 'service'],
  ['Poissons Frais', 'delivery'],
  ['Hôtel des Palmiers', 'passengers'],
  ['Garage Ndogali', 'service'],
  ['Studio Balafon', 'office'],
  ['Textiles Yondo', 'delivery'],
  ['Audit Kamdem', 'office'],
  ['Motos Akwassi', 'delivery'],
  ['Sable et Gravier', 'building'],
  ['Fleurs de Makéa', 'delivery'],
  ['Assurances Lobe', 'office'],
  ['Optique Vision', 'office'],
  ['Pneus Wandji', 'service'],
  ['Conseil Dikoum', 'office'],
  ['Agence Ebongue', 'office'],
];

/** The group of a fleet's nth vehicle. Steps of the golden ratio keep to the shares in a small fleet too. */
export function groupPlace(trade: Trade, index: number): number {
  // For the trade "mixed", vehicle 0 gives 0 and falls into the first group. Vehicle 1 gives 61.8:
  // less 38 leaves 23.8, less 28 is below zero, so it joins "Deliveries". Vehicle 3 gives 85.4 and
  // reaches "Trucks".
  let left = (index * 61.8034) % 100;
  // The test itself lowers `left`, so it relies on `findIndex` going through the groups in order
  // and stopping at the first hit.
  return trade.findIndex(([, , share]) => (left -= share) < 0);
}
