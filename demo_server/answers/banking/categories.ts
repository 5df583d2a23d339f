/** What money was spent on, read from what was written beside it. */

const [DEPOSITS, WITHDRAWALS] = ['Versements bancaires', 'Mobile Money / Retraits'];

/** The first whose words are found decides. They are written without accents, and begin a word. */
const WORDS: readonly (readonly [category: string, words: string])[] = [
  [DEPOSITS, 'versement|depot en banque|bank deposit'],
  [WITHDRAWALS, 'retrait|appro|withdrawal'],
  ['Salaires / Avances', 'salaire|avance|salary'],
  ['Carburant', 'carburant|gasoil|essence|fuel'],
  ['Missions', 'mission|per diem|hotel'],
  ['Reglements factures', 'reglement|facture|loyer|invoice|rent\\b'],
  ['Acces portuaire', 'port de|portuaire|acconage'],
  ['Achats / Materiel', 'achat|materiel|outillage|purchase'],
  ['Transferts / Fournisseurs', 'fournisseur|transfert|supplier'],
  ['SIM / Airtime / Telecom', 'sim\\b|credit telephonique|forfait|internet|airtime'],
  ['Administratif / Taxes', 'tva\\b|impot|taxe|cnps|patente|timbre|frais de compte|tax\\b'],
  ['Assurances / Vehicule', 'assurance|vidange|pneu|visite technique|insurance'],
  ['Transport', 'taxi|transport|moto|peage'],
  ['Sante / Soins', 'pharmacie|clinique|soins|medic'],
  ['Courrier / Colis', 'courrier|colis|parcel'],
  ['Restauration', 'repas|restaurant|eau minerale|meal'],
  ['Motivation / Pourboires', 'motivation|pourboire|prime|tip\\b'],
];

const CATEGORIES = WORDS.map(([name, words]) => ({ name, says: new RegExp(`\\b(?:${words})`) }));

const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/** `isMoved`: it went from one of the company's banks to another. */
export function categoryOf(text: string, isMoved: boolean): string {
  const said = plain(text);
  const found = CATEGORIES.find(({ says }) => says.test(said))?.name ?? 'Autres';
  return isMoved && !isTreasury(found) ? DEPOSITS : found;
}

/** Money that only changes its place. */
export const isTreasury = (category: string) => category === DEPOSITS || category === WITHDRAWALS;
