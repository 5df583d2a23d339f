/** What stands in the demonstration's organizer at the start. Times are hours before (or, for what is due, after) it. */
import { OWNER } from '../../world/accounts';
import { dateText, dayText } from '../../world/clock';
import { customersOf } from '../../world/customers';
import { HOUR } from '../../world/days';
import { perAccount } from '../../world/kept';
import { letter } from './letters';
import {
  BLOCKED,
  CANCELLED,
  FINISHED,
  HIGH,
  IN_PROGRESS,
  LOW,
  NORMAL,
  TO_DO,
  URGENT,
  type Mailbox,
  type Work,
  type WorkTask,
} from './types';

const DAYS = 24;
const [RENEWAL, WORKSHOP, INSTALLATIONS, OFFICE] = [1, 2, 3, 4];
const [DIRECTOR, ASSISTANT, DISPATCHER, SALES, INSTALLER, JUNIOR, ACCOUNTANT] = [0, 7, 8, 9, 21, 22, 25];

interface Seed {
  title: string;
  description?: string;
  status?: number;
  priority?: number;
  project?: number;
  /** Its place among the customers, from 1. */
  customer?: number;
  parent?: number;
  source?: number;
  tags?: string;
  made: number;
  starts?: number;
  due?: number;
  /** Late in the evening of the day on which the demonstration starts. */
  dueTonight?: true;
  recurrence?: string;
  slaHours?: number;
  reminder?: number;
  progress?: number;
  people?: number[];
  finished?: number[];
  takenOver?: number;
  ended?: number;
  validated?: number;
  /** What begins with "x " is ticked. */
  checks?: string[];
  says?: [who: number, ago: number, content: string][];
}

const SEEDS: readonly Seed[] = [
  {
    title: 'Renouveler l’assurance des fourgonnettes',
    description:
      'L’attestation de douze fourgonnettes expire cette semaine. Comparer les deux devis, faire signer, puis imprimer les ' +
      'nouvelles vignettes.',
    ...{ priority: URGENT, project: RENEWAL, tags: 'assurance, fourgonnettes', made: 9 * DAYS, due: -26 },
    ...{ slaHours: 48, reminder: 60, people: [SALES, ACCOUNTANT], progress: 25, status: IN_PROGRESS },
    checks: ['x Devis du courtier', 'x Devis de la compagnie', 'Signature', 'Vignettes imprimées'],
    says: [
      [ACCOUNTANT, 50, 'Le courtier propose 8 % de moins si nous payons l’année entière.'],
      [DIRECTOR, 30, 'D’accord pour l’année entière.\nMerci de me soumettre le contrat avant de signer.'],
    ],
  },
  {
    title: 'Tracker silent since yesterday evening: visit on site',
    description: letter(0).body,
    ...{ priority: URGENT, project: INSTALLATIONS, customer: 1, source: 1, tags: 'tracker, visit', made: 20, due: 5 },
    ...{ slaHours: 24, reminder: 30, people: [INSTALLER, JUNIOR], takenOver: 18, status: IN_PROGRESS, progress: 50 },
    checks: ['x Call the driver', 'x Prepare a spare unit', 'Check the antenna'],
    says: [[INSTALLER, 17, 'The driver says that the battery was changed yesterday. Most likely a loose wire.']],
  },
  {
    title: 'Poser six sondes de carburant',
    description: 'Chez le client, avec étalonnage des six réservoirs.',
    ...{
      priority: HIGH,
      project: INSTALLATIONS,
      customer: 5,
      tags: 'carburant, sondes',
      made: 6 * DAYS,
      due: 3 * DAYS,
    },
    ...{ starts: 2 * DAYS, people: [INSTALLER, JUNIOR, 23, DISPATCHER, SALES, ASSISTANT], finished: [SALES] },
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
    ...{ priority: HIGH, project: WORKSHOP, tags: 'brakes', made: 3 * DAYS, due: -2, people: [DISPATCHER] },
    says: [[DISPATCHER, 4, 'The pads arrive at noon; the taxis come in one after another.']],
  },
  {
    title: 'Visite technique des camions',
    ...{ priority: HIGH, project: WORKSHOP, made: 12 * DAYS, due: 9 * DAYS, people: [DISPATCHER, 12], progress: 50 },
    ...{ status: BLOCKED, takenOver: 11 * DAYS, tags: 'visite technique' },
    description: 'Le centre de contrôle est fermé pour travaux ; nouvelle date à confirmer.',
  },
  {
    title: 'Answer the call for tenders of the port',
    ...{ priority: HIGH, customer: 19, project: OFFICE, made: 4 * DAYS, due: 40, people: [SALES, DIRECTOR] },
    ...{ status: IN_PROGRESS, progress: 75, takenOver: 3 * DAYS, tags: 'tender, port', reminder: 120 },
    checks: ['x Tax certificate', 'x References', 'x Prices', 'Bid bond'],
  },
  {
    title: 'Send the monthly fuel report to the management',
    ...{
      project: OFFICE,
      recurrence: 'monthly',
      made: 20 * DAYS,
      due: 6 * DAYS,
      people: [ACCOUNTANT],
      tags: 'fuel, report',
    },
  },
  {
    title: 'Relever les compteurs kilométriques',
    ...{
      recurrence: 'weekly',
      made: 5 * DAYS,
      dueTonight: true,
      people: [ASSISTANT],
      project: WORKSHOP,
      tags: 'odomètre',
    },
    description: 'Comparer les compteurs du tableau de bord avec ceux des boîtiers, et noter les écarts.',
  },
  {
    title: 'Check the tyre pressures at the depot',
    ...{ priority: LOW, recurrence: 'daily', made: 14, due: 9, people: [12, 23], project: WORKSHOP },
  },
  {
    title: 'Quotation for four more vans',
    description: letter(1).body,
    ...{ customer: 2, source: 1, made: 30, due: 18, people: [SALES], tags: 'quotation', slaHours: 24 },
  },
  {
    title: 'Facture reçue deux fois',
    description: letter(2).body,
    ...{ customer: 8, source: 1, made: 2 * DAYS, due: 26, people: [ACCOUNTANT], takenOver: 40, tags: 'facture' },
  },
  {
    title: 'Former les nouveaux chauffeurs à l’éco-conduite',
    ...{ priority: LOW, made: 15 * DAYS, starts: 10 * DAYS, due: 17 * DAYS, people: [12], tags: 'formation' },
  },
  { title: 'Replace the torn map in the dispatch room', priority: LOW, made: 45 * DAYS },
  {
    title: 'Badge perdu',
    ...{ customer: 27, made: 8, people: [ASSISTANT], description: 'Le client a perdu le badge de son véhicule.' },
  },
  {
    title:
      'Remplacer les boîtiers de première génération des taxis de nuit avant la coupure de l’ancien réseau de l’opérateur',
    ...{ project: RENEWAL, made: 25 * DAYS, due: 30 * DAYS, people: [INSTALLER, JUNIOR, 23], progress: 25 },
    ...{ status: IN_PROGRESS, takenOver: 24 * DAYS, tags: 'boîtiers, taxis, réseau' },
  },
  { title: 'Commander vingt boîtiers', ...{ parent: 15, made: 24 * DAYS, status: FINISHED, ended: 19 * DAYS } },
  { title: 'Préparer les cartes SIM', ...{ parent: 15, made: 24 * DAYS, status: IN_PROGRESS, progress: 50 } },
  {
    title: 'Pose, par équipes de deux',
    ...{ parent: 15, made: 24 * DAYS, due: 25 * DAYS, people: [INSTALLER, JUNIOR] },
  },
  {
    title: 'Move the yard’s geozone after the works',
    ...{
      made: 7 * DAYS,
      due: -1 * DAYS,
      status: FINISHED,
      ended: 2 * DAYS,
      validated: 1.5 * DAYS,
      people: [DISPATCHER],
    },
    ...{ takenOver: 6 * DAYS, project: OFFICE },
  },
  {
    title: 'Installer une caméra de recul',
    ...{ made: 10 * DAYS, due: -3 * DAYS, status: FINISHED, ended: 3.2 * DAYS, people: [JUNIOR, 23], customer: 12 },
    ...{ project: INSTALLATIONS, priority: HIGH, takenOver: 9 * DAYS },
  },
  {
    title: 'Second-hand truck: inspection before buying',
    ...{ made: 18 * DAYS, due: -5 * DAYS, status: CANCELLED, priority: HIGH, project: RENEWAL, people: [DISPATCHER] },
    description: 'The seller has found another buyer.',
  },
  {
    title: 'Inventaire du magasin',
    ...{ made: 40 * DAYS, due: -12 * DAYS, status: FINISHED, ended: 13 * DAYS, validated: 12 * DAYS, people: [25, 7] },
    ...{ project: WORKSHOP, takenOver: 30 * DAYS },
    checks: ['x Pneus', 'x Filtres', 'x Boîtiers'],
  },
];

export const workOf = perAccount((fleet): Work => {
  const { account, world } = fleet;
  if (account.id !== OWNER) return { tasks: [], projects: [], mailboxes: [], drafts: [], lettersRead: 0 };
  const customers = customersOf(fleet);
  const tasks = SEEDS.map((seed, index) =>
    grown(seed, index + 1, customers[(seed.customer ?? 0) - 1]?.id ?? 0, world.began),
  );
  const mailOf = (task: number) => customers.find(({ id }) => id === tasks[task - 1]?.customer)?.email ?? '';
  return {
    tasks,
    projects: [
      { id: RENEWAL, name: 'Renouvellement du parc', color: '#0284dc' },
      { id: WORKSHOP, name: 'Atelier', color: '#f59e0b' },
      { id: INSTALLATIONS, name: 'Customer installations', color: '#22c55e' },
      { id: OFFICE, name: 'Bureau', color: '#7c3aed' },
      { id: 5, name: 'Rainy season', color: '' },
    ],
    mailboxes: [
      mailbox(1, 'Support', { username: 'support', project: INSTALLATIONS, assignee: INSTALLER, checked: world.began }),
      mailbox(2, 'Atelier', {
        ...{ username: 'atelier', folder: 'INBOX/Parc', project: WORKSHOP, priority: HIGH, lockedOut: true },
        ...{ error: 'LOGIN failed: invalid credentials for atelier', checked: world.began - 60 * HOUR },
      }),
      // Its project has been archived since.
      mailbox(3, 'Ancien bureau', { username: 'bureau', port: 143, ssl: 0, project: 77, priority: LOW, active: 0 }),
    ],
    drafts: [
      {
        ...{ id: 1, task: 2, priority: URGENT, subject: `Re: ${letter(0).subject}`, to: mailOf(2) },
        ...{ cc: 'dispatch@fleet.example', body: letter(0).answer, error: '' },
      },
      { id: 2, task: 10, priority: NORMAL, subject: '', to: mailOf(10), cc: '', body: letter(1).answer, error: '' },
      {
        ...{ id: 3, task: 11, priority: HIGH, subject: `Re: ${letter(2).subject}`, to: 'comptabilite@clinique' },
        ...{ cc: '', body: letter(2).answer, error: '550 5.1.2 comptabilite@clinique: bad destination host' },
      },
    ],
    lettersRead: 0,
  };
});

const mailbox = (id: number, name: string, more: Partial<Mailbox>): Mailbox => ({
  ...{ id, name, host: 'imap.fleet.example', port: 993, ssl: 1, username: '', password: 'demo', folder: 'INBOX' },
  ...{ project: 0, assignee: 0, priority: NORMAL, active: 1, error: '', lockedOut: false, ...more },
});

/** A task with the history that its present state must have had. */
function grown(seed: Seed, id: number, customer: number, began: number): WorkTask {
  const { status = TO_DO, people = [], finished = [], checks = [], says = [] } = seed;
  const ago = (hours: number) => began - hours * HOUR;
  const written = (hours?: number) =>
    hours === undefined ? '' : dateText(began + hours * HOUR).replace(/\d\d$/, '00');
  const worker = people[0] ?? DIRECTOR;
  const step = (hours: number | undefined, by = worker) => (hours === undefined ? undefined : { by, at: ago(hours) });
  const steps = [
    { action: 'created', step: { by: seed.source ? undefined : DIRECTOR, at: ago(seed.made) } },
    { action: 'taken over', step: step(seed.takenOver) },
    { action: 'done', step: step(seed.ended) },
    { action: 'validated', step: step(seed.validated, DIRECTOR) },
  ];
  return {
    ...{ id, title: seed.title, description: seed.description ?? '', status, priority: seed.priority ?? NORMAL },
    ...{ project: seed.project ?? 0, customer, parent: seed.parent ?? 0, source: seed.source ?? 0 },
    ...{
      tags: seed.tags ?? '',
      start: written(seed.starts),
      due: seed.dueTonight ? `${dayText(began)} 23:30:00` : written(seed.due),
    },
    ...{ recurrence: seed.recurrence ?? 'none', slaHours: seed.slaHours ?? 0, reminder: seed.reminder ?? 0 },
    progress: status === FINISHED ? 100 : (seed.progress ?? 0),
    created: ago(seed.made),
    completed: step(seed.ended)?.at,
    takenOver: step(seed.takenOver),
    validated: step(seed.validated, DIRECTOR),
    assignees: people.map((one) => ({ id: one, done: status === FINISHED || finished.includes(one) })),
    checklist: checks.map((label, index) => ({
      id: id * 100 + index,
      label: label.replace(/^x /, ''),
      done: label.startsWith('x '),
    })),
    comments: says.map(([by, hours, content], index) => ({
      ...{ id: id * 100 + index, by, at: ago(hours), content, attachment: '' },
    })),
    history: steps
      .flatMap(({ action, step: taken }, index) =>
        taken ? [{ id: id * 100 + index, action, detail: '', ...taken }] : [],
      )
      .reverse(),
  };
}
