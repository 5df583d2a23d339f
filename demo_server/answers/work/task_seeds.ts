/** The tasks that stand in the demonstration's organizer at the start. Times are hours before it; after it, for what is due. */
import { letter } from './letters';
import { BLOCKED, CANCELLED, FINISHED, HIGH, IN_PROGRESS, LOW, URGENT } from './types';

/**
 * Seeds count in hours, so this turns days into them: `made: 9 * DAYS` is 216 hours before the
 * start, `due: 3 * DAYS` 72 hours after it. Fractions work as well: `1.5 * DAYS` is 36.
 */
const DAYS = 24;
/**
 * Counted from 1, because a task holds 0 when it belongs to no project.
 */
export const [RENEWAL, WORKSHOP, INSTALLATIONS, OFFICE] = [1, 2, 3, 4];
/**
 * The director is 0, the number that `doerOf` gives to a user without an id of his own. It is
 * therefore a real person in `people` and `says`, and a test for truth would lose him; compare
 * with undefined instead.
 */
export const [DIRECTOR, INSTALLER] = [0, 21];
/**
 * Employees' numbers. Some seeds write a number directly, such as 12 and 23, and the stocktaking
 * has 25 and 7 for the accountant and the assistant, so a change here has to be carried over there
 * by hand.
 */
const [ASSISTANT, DISPATCHER, SALES, JUNIOR, ACCOUNTANT] = [7, 8, 9, 22, 25];

/**
 * Only the title and the age are required. The seeds leave out whatever does not apply, down to
 * the torn map, which has nothing but a title, a priority and its age.
 */
export interface Seed {
  title: string;
  description?: string;
  /**
   * Written only for a task that is in progress, blocked, finished or cancelled; no seed spells
   * out TO_DO.
   */
  status?: number;
  /**
   * No seed spells out NORMAL; a priority is given only where it differs.
   */
  priority?: number;
  project?: number;
  /** Its place among the customers, from 1. */
  customer?: number;
  /**
   * Agrees with the parent's place in `SEEDS`, from 1: the three seeds with 15 belong to the
   * fifteenth, the old units of the night taxis. A seed put in above that one shifts the count,
   * and these numbers have to follow.
   */
  parent?: number;
  /**
   * The seeds with 1, for mail, are those that take their description from a letter.
   */
  source?: number;
  tags?: string;
  /**
   * Larger is older. Along one task's life the hours shrink: the stocktaking was made 40 days ago,
   * taken over 30, ended 13 and validated 12 days ago.
   */
  made: number;
  starts?: number;
  /**
   * Counts forward, unlike `made`, so what is late has a negative number: -26 was due 26 hours
   * before the start, 40 is due 40 hours after it.
   */
  due?: number;
  /** Late in the evening of the day on which the demonstration starts. */
  dueTonight?: true;
  /**
   * The seeds use "daily", "weekly" and "monthly"; the editor stores "none" for a task that does
   * not come back.
   */
  recurrence?: string;
  slaHours?: number;
  /**
   * In minutes, unlike the times around it, as in the editor's `reminder_min`: 120 is two hours.
   */
  reminder?: number;
  /**
   * In percent; the seeds go by quarters, and a finished task gets its 100 without a number here.
   */
  progress?: number;
  people?: number[];
  /**
   * Those of `people` who have done their part already. One of six, as with the fuel probes,
   * leaves the task open, since it is done only when the last of them is.
   */
  finished?: number[];
  /**
   * Hours ago, and so less than `made` and more than `ended`, or the task would be taken over
   * before it existed or after it was over.
   */
  takenOver?: number;
  /**
   * Goes with the status FINISHED; the cancelled truck has none.
   */
  ended?: number;
  /**
   * Less than `ended`, as validation comes after the end: the yard's geozone ended 48 hours ago
   * and was validated 36 hours ago. The reversing camera has no such entry and so stays finished
   * but not validated.
   */
  validated?: number;
  /** What begins with "x " is ticked. */
  checks?: string[];
  /**
   * `ago` is in hours and must stay below the task's `made`, or the comment would be older than
   * its task. The oldest comes first, as with 50 and then 30 for the insurance.
   */
  says?: [who: number, ago: number, content: string][];
}

/**
 * The order matters, because `parent` counts along it; new seeds are best added at the end. The
 * dates move with the start, so the same tasks are late, due or closed on whatever day the
 * demonstration begins.
 */
export const SEEDS: readonly Seed[] = [
  {
    title: 'Renouveler l’assurance des fourgonnettes',
    description:
      'L’attestation de douze fourgonnettes expire cette semaine. Comparer les deux devis, faire signer, puis imprimer les ' +
      'nouvelles vignettes.',
    priority: URGENT,
    project: RENEWAL,
    tags: 'assurance, fourgonnettes',
    made: 9 * DAYS,
    due: -26,
    slaHours: 48,
    reminder: 60,
    people: [SALES, ACCOUNTANT],
    progress: 25,
    status: IN_PROGRESS,
    checks: ['x Devis du courtier', 'x Devis de la compagnie', 'Signature', 'Vignettes imprimées'],
    says: [
      [ACCOUNTANT, 50, 'Le courtier propose 8 % de moins si nous payons l’année entière.'],
      [DIRECTOR, 30, 'D’accord pour l’année entière.\nMerci de me soumettre le contrat avant de signer.'],
    ],
  },
  {
    title: 'Tracker silent since yesterday evening: visit on site',
    description: letter(0).body,
    priority: URGENT,
    project: INSTALLATIONS,
    customer: 1,
    source: 1,
    tags: 'tracker, visit',
    made: 20,
    due: 5,
    slaHours: 24,
    reminder: 30,
    people: [INSTALLER, JUNIOR],
    takenOver: 18,
    status: IN_PROGRESS,
    progress: 50,
    checks: ['x Call the driver', 'x Prepare a spare unit', 'Check the antenna'],
    says: [[INSTALLER, 17, 'The driver says that the battery was changed yesterday. Most likely a loose wire.']],
  },
  {
    title: 'Poser six sondes de carburant',
    description: 'Chez le client, avec étalonnage des six réservoirs.',
    priority: HIGH,
    project: INSTALLATIONS,
    customer: 5,
    tags: 'carburant, sondes',
    made: 6 * DAYS,
    due: 3 * DAYS,
    starts: 2 * DAYS,
    people: [INSTALLER, JUNIOR, 23, DISPATCHER, SALES, ASSISTANT],
    finished: [SALES],
    checks: [
      'x Bon de commande',
      'Matériel sorti du stock',
      'Camions immobilisés',
      'Étalonnage',
      'Procès-verbal signé',
    ],
  },
  {
    title: 'Brake pads for three taxis',
    priority: HIGH,
    project: WORKSHOP,
    tags: 'brakes',
    made: 3 * DAYS,
    due: -2,
    people: [DISPATCHER],
    says: [[DISPATCHER, 4, 'The pads arrive at noon; the taxis come in one after another.']],
  },
  {
    title: 'Visite technique des camions',
    priority: HIGH,
    project: WORKSHOP,
    made: 12 * DAYS,
    due: 9 * DAYS,
    people: [DISPATCHER, 12],
    progress: 50,
    status: BLOCKED,
    takenOver: 11 * DAYS,
    tags: 'visite technique',
    description: 'Le centre de contrôle est fermé pour travaux ; nouvelle date à confirmer.',
  },
  {
    title: 'Answer the call for tenders of the port',
    priority: HIGH,
    customer: 19,
    project: OFFICE,
    made: 4 * DAYS,
    due: 40,
    people: [SALES, DIRECTOR],
    status: IN_PROGRESS,
    progress: 75,
    takenOver: 3 * DAYS,
    tags: 'tender, port',
    reminder: 120,
    checks: ['x Tax certificate', 'x References', 'x Prices', 'Bid bond'],
  },
  {
    title: 'Send the monthly fuel report to the management',
    project: OFFICE,
    recurrence: 'monthly',
    made: 20 * DAYS,
    due: 6 * DAYS,
    people: [ACCOUNTANT],
    tags: 'fuel, report',
  },
  {
    title: 'Relever les compteurs kilométriques',
    recurrence: 'weekly',
    made: 5 * DAYS,
    dueTonight: true,
    people: [ASSISTANT],
    project: WORKSHOP,
    tags: 'odomètre',
    description: 'Comparer les compteurs du tableau de bord avec ceux des boîtiers, et noter les écarts.',
  },
  {
    title: 'Check the tyre pressures at the depot',
    priority: LOW,
    recurrence: 'daily',
    made: 14,
    due: 9,
    people: [12, 23],
    project: WORKSHOP,
  },
  {
    title: 'Quotation for four more vans',
    description: letter(1).body,
    customer: 2,
    source: 1,
    made: 30,
    due: 18,
    people: [SALES],
    tags: 'quotation',
    slaHours: 24,
  },
  {
    title: 'Facture reçue deux fois',
    description: letter(2).body,
    customer: 8,
    source: 1,
    made: 2 * DAYS,
    due: 26,
    people: [ACCOUNTANT],
    takenOver: 40,
    tags: 'facture',
  },
  {
    title: 'Former les nouveaux chauffeurs à l’éco-conduite',
    priority: LOW,
    made: 15 * DAYS,
    starts: 10 * DAYS,
    due: 17 * DAYS,
    people: [12],
    tags: 'formation',
  },
  { title: 'Replace the torn map in the dispatch room', priority: LOW, made: 45 * DAYS },
  {
    title: 'Badge perdu',
    customer: 27,
    made: 8,
    people: [ASSISTANT],
    description: 'Le client a perdu le badge de son véhicule.',
  },
  {
    title:
      'Remplacer les boîtiers de première génération des taxis de nuit avant la coupure de l’ancien réseau de l’opérateur',
    project: RENEWAL,
    made: 25 * DAYS,
    due: 30 * DAYS,
    people: [INSTALLER, JUNIOR, 23],
    progress: 25,
    status: IN_PROGRESS,
    takenOver: 24 * DAYS,
    tags: 'boîtiers, taxis, réseau',
  },
  { title: 'Commander vingt boîtiers', parent: 15, made: 24 * DAYS, status: FINISHED, ended: 19 * DAYS },
  { title: 'Préparer les cartes SIM', parent: 15, made: 24 * DAYS, status: IN_PROGRESS, progress: 50 },
  { title: 'Pose, par équipes de deux', parent: 15, made: 24 * DAYS, due: 25 * DAYS, people: [INSTALLER, JUNIOR] },
  {
    title: 'Move the yard’s geozone after the works',
    made: 7 * DAYS,
    due: -1 * DAYS,
    status: FINISHED,
    ended: 2 * DAYS,
    validated: 1.5 * DAYS,
    people: [DISPATCHER],
    takenOver: 6 * DAYS,
    project: OFFICE,
  },
  {
    title: 'Installer une caméra de recul',
    made: 10 * DAYS,
    due: -3 * DAYS,
    status: FINISHED,
    ended: 3.2 * DAYS,
    people: [JUNIOR, 23],
    customer: 12,
    project: INSTALLATIONS,
    priority: HIGH,
    takenOver: 9 * DAYS,
  },
  {
    title: 'Second-hand truck: inspection before buying',
    made: 18 * DAYS,
    due: -5 * DAYS,
    status: CANCELLED,
    priority: HIGH,
    project: RENEWAL,
    people: [DISPATCHER],
    description: 'The seller has found another buyer.',
  },
  {
    title: 'Inventaire du magasin',
    made: 40 * DAYS,
    due: -12 * DAYS,
    status: FINISHED,
    ended: 13 * DAYS,
    validated: 12 * DAYS,
    people: [25, 7],
    project: WORKSHOP,
    takenOver: 30 * DAYS,
    checks: ['x Pneus', 'x Filtres', 'x Boîtiers'],
  },
];
