/** What the platform sells. Billing offers the same articles, and customers subscribe to these packages. */
import { perWorld } from '../../world/kept';
import type { World } from '../../world/world';
import { CATALOGUE, type Product } from '../invoicing/catalogue';

/**
 * Articles refer to a category by its id, so removing one also means giving its articles another.
 */
export interface Category {
  id: number;
  name: string;
  descript: string;
  /**
   * A new article takes over the glyph of its category.
   */
  glyph: number;
}

export interface Article {
  id: number;
  name: string;
  /**
   * Kept as a number; the article list turns it into text with two decimals.
   */
  price: number;
  /** "M" by month, "P" by piece, "V" by vehicle. */
  mode: string;
  /** What the price is for: "M" subscription, "P" hardware, "I" installation, "V" something for each vehicle. */
  usage: string;
  /**
   * No two articles may share one. MOD_ anywhere in it, in capitals or not, marks a module of the
   * platform.
   */
  code: string;
  category: number;
  glyph: number;
}

/**
 * One position of a package, which names its article by id and not by code.
 */
interface Line {
  article: number;
  /**
   * Months in a subscription line, pieces elsewhere: 12 with vehicles at 15 is a year for fifteen
   * vehicles.
   */
  qty: number;
  vehicles: number;
}

export interface Package {
  id: number;
  name: string;
  descript: string;
  glyph: number;
  lines: readonly Line[];
}

/**
 * Articles fall back to this id when a form names no category or theirs is removed, so CATEGORIES
 * has to contain it.
 */
export const DEFAULT_CATEGORY = 1;
/**
 * Names and ids are matched by position, so a new pair belongs at the end of both lists.
 */
const [GENERAL, SUBSCRIPTIONS, DEVICES, ACCESSORIES, SERVICES, MODULES, RENTALS] = [DEFAULT_CATEGORY, 2, 3, 4, 5, 6, 7];

// prettier-ignore
const CATEGORIES: readonly Category[] = [
  { id: GENERAL, name: 'Divers', descript: 'Articles sans autre catégorie', glyph: 59008 },
  { id: SUBSCRIPTIONS, name: 'Abonnements', descript: 'Facturés par véhicule et par mois', glyph: 59096 },
  { id: DEVICES, name: 'Boîtiers et caméras', descript: 'Matériel garanti 12 mois', glyph: 59063 },
  { id: ACCESSORIES, name: 'Capteurs et accessoires', descript: '', glyph: 59303 },
  { id: SERVICES, name: 'Installation & training', descript: 'On site, in Douala and Yaoundé', glyph: 59221 },
  { id: MODULES, name: 'Modules de la plateforme', descript: 'Ouverts avec l’abonnement qui les contient', glyph: 59280 },
  { id: RENTALS, name: 'Location', descript: 'À partir du trimestre prochain', glyph: 58981 },
];

/**
 * Billing's own products are the source, so names and prices are not written down a second time.
 */
const { tracking, fuelTracking, cameraTracking, tracker, camera, probe, sim, installation } = CATALOGUE;
const { badge, calibration, cutOff, training, transfer } = CATALOGUE;

/**
 * Gives each product its category and glyph. A product left out here does not become an article,
 * and a package line that names it would then point to nothing.
 */
const SHELVES: readonly (readonly [category: number, products: readonly (readonly [Product, glyph: number])[]])[] = [
  [
    SUBSCRIPTIONS,
    [
      [tracking, 59308],
      [fuelTracking, 59303],
      [cameraTracking, 59277],
    ],
  ],
  [
    DEVICES,
    [
      [tracker, 59063],
      [camera, 59277],
      [sim, 59663],
    ],
  ],
  [
    ACCESSORIES,
    [
      [probe, 59303],
      [cutOff, 59174],
      [badge, 59269],
    ],
  ],
  [
    SERVICES,
    [
      [installation, 59221],
      [calibration, 59303],
      [transfer, 59098],
      [training, 59270],
    ],
  ],
];

/** Billing counts an installation as a way to charge; here it is what a piece is for. */
const sold = SHELVES.flatMap(([category, products]) =>
  products.map(([product, glyph]) => ({
    ...product,
    category,
    glyph,
    usage: product.mode,
    mode: product.mode === 'I' ? 'P' : product.mode,
  })),
);

/**
 * Adds the prefix that sets system articles apart, so 'GPS' becomes MOD_GPS. Modules are
 * subscriptions charged by month, hence "M" twice.
 */
const moduleOf = (id: number, code: string, name: string, price: number, glyph: number): Article => ({
  id,
  code: `MOD_${code}`,
  name,
  price,
  glyph,
  mode: 'M',
  usage: 'M',
  category: MODULES,
});

/**
 * These end up in one array with billing's products, so their ids must differ from all ids there.
 */
const MODULES_SOLD = [
  moduleOf(31, 'GPS', 'Géolocalisation', 0, 59308),
  moduleOf(32, 'FUEL', 'Gestion du carburant', 1500, 59303),
  moduleOf(33, 'VIDEO', 'Vidéo embarquée', 3500, 59277),
  moduleOf(34, 'PATROL', 'Rondes des gardiens', 2500, 59377),
  moduleOf(35, 'REPORTS', 'Rapports planifiés', 0, 59096),
];

/**
 * Taking the product instead of a bare id lets the compiler catch a wrong name. Lines for pieces
 * leave vehicles at 0.
 */
const line = ({ id }: Product, qty: number, vehicles = 0): Line => ({ article: id, qty, vehicles });

/**
 * In months, as the quantity of subscription lines.
 */
const YEAR = 12;

/**
 * The quantities within a package depend on each other. In Flotte Pro, 15 trackers and 2 cameras
 * make 17 SIM cards and 17 installations, and the 5 probes bring 5 calibrations and 5 fuel
 * subscriptions.
 */
const PACKAGES: readonly Package[] = [
  {
    id: 1,
    name: 'Suivi GPS',
    descript: 'Un véhicule, posé et suivi pendant un an',
    glyph: 59308,
    lines: [line(tracker, 1), line(sim, 1), line(installation, 1), line(tracking, YEAR, 1)],
  },
  {
    id: 2,
    name: 'Suivi GPS et carburant',
    descript: 'Avec sonde et courbe du réservoir',
    glyph: 59303,
    lines: [
      ...[line(tracker, 1), line(sim, 1), line(probe, 1), line(installation, 1), line(calibration, 1)],
      ...[line(tracking, YEAR, 1), line(fuelTracking, YEAR, 1)],
    ],
  },
  {
    id: 3,
    name: 'Flotte Pro',
    descript: 'Quinze véhicules, dont cinq avec sonde et deux avec caméra',
    glyph: 59221,
    lines: [
      ...[line(tracker, 15), line(sim, 17), line(probe, 5), line(camera, 2), line(installation, 17)],
      ...[line(calibration, 5), line(tracking, YEAR, 15), line(fuelTracking, YEAR, 5), line(cameraTracking, YEAR, 2)],
      line(training, 1),
    ],
  },
  {
    id: 4,
    name: 'Taxi safety',
    descript: 'Engine cut-off and driver badge',
    glyph: 59174,
    lines: [line(tracker, 1), line(cutOff, 1), line(badge, 2), line(installation, 1), line(tracking, YEAR, 1)],
  },
  { id: 5, name: 'Location longue durée', descript: '', glyph: 59665, lines: [] },
];

/**
 * Copies every entry, because edits such as moving an article to another category write to the
 * objects themselves and would otherwise change the constants above. The copies are shallow:
 * packages go on sharing their lines, which are readonly.
 */
export const catalogueOf = perWorld(() => ({
  categories: CATEGORIES.map((category) => ({ ...category })),
  articles: [...sold, ...MODULES_SOLD].map((article): Article => ({ ...article })),
  packages: PACKAGES.map((one) => ({ ...one })),
}));

/**
 * An id that no package has gives an empty name instead of an error.
 */
export const packageName = (world: World, id: number) =>
  catalogueOf(world).packages.find((one) => one.id === id)?.name ?? '';
