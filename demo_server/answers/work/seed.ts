/** What stands in the demonstration's organizer at the start. */
import { OWNER } from '../../world/accounts';
import { dateText, dayText } from '../../world/clock';
import { customersOf } from '../../world/customers';
import { HOUR } from '../../world/days';
import { perAccount } from '../../world/kept';
import { letter } from './letters';
import { DIRECTOR, INSTALLATIONS, INSTALLER, OFFICE, RENEWAL, SEEDS, WORKSHOP, type Seed } from './task_seeds';
import { FINISHED, HIGH, LOW, NORMAL, TO_DO, URGENT, type Mailbox, type Work, type WorkTask } from './types';

export const workOf = perAccount((fleet): Work => {
  const { account, world } = fleet;
  // Other accounts start empty and have only what they create.
  if (account.id !== OWNER) return { tasks: [], projects: [], mailboxes: [], drafts: [], lettersRead: 0 };
  const customers = customersOf(fleet);
  // A task's id is its place in `SEEDS`, counted from 1, and drafts refer to tasks by that number,
  // so putting a seed in the middle shifts them. `seed.customer` is likewise a place counted from
  // 1: 1 takes index 0, while a missing one looks at index -1, finds nothing and gives 0.
  const tasks = SEEDS.map((seed, index) =>
    grown(seed, index + 1, customers[(seed.customer ?? 0) - 1]?.id ?? 0, world.began),
  );
  // Goes from a task number to its customer's address, or "" when either is missing.
  const mailOf = (task: number) => customers.find(({ id }) => id === tasks[task - 1]?.customer)?.email ?? '';
  // Each mailbox shows another state: one that can be read, one locked out until a new password is
  // saved, and one switched off whose project 77 isn't in the list. The third draft has a
  // recipient without a dot in its domain, so sending it fails again until it is corrected.
  // `lettersRead` at 0 lets the first reading bring at least three letters.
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
        username: 'atelier',
        folder: 'INBOX/Parc',
        project: WORKSHOP,
        priority: HIGH,
        lockedOut: true,
        error: 'LOGIN failed: invalid credentials for atelier',
        checked: world.began - 60 * HOUR,
      }),
      // Its project has been archived since.
      mailbox(3, 'Ancien bureau', { username: 'bureau', port: 143, ssl: 0, project: 77, priority: LOW, active: 0 }),
    ],
    drafts: [
      {
        id: 1,
        task: 2,
        priority: URGENT,
        subject: `Re: ${letter(0).subject}`,
        to: mailOf(2),
        cc: 'dispatch@fleet.example',
        body: letter(0).answer,
        error: '',
      },
      { id: 2, task: 10, priority: NORMAL, subject: '', to: mailOf(10), cc: '', body: letter(1).answer, error: '' },
      {
        id: 3,
        task: 11,
        priority: HIGH,
        subject: `Re: ${letter(2).subject}`,
        to: 'comptabilite@clinique',
        cc: '',
        body: letter(2).answer,
        error: '550 5.1.2 comptabilite@clinique: bad destination host',
      },
    ],
    lettersRead: 0,
  };
});

/**
 * Defaults for a mailbox that can be read at once: active, with a host, a password and no lock.
 * `more` is spread last, so whatever it names wins.
 */
const mailbox = (id: number, name: string, more: Partial<Mailbox>): Mailbox => ({
  id,
  name,
  host: 'imap.fleet.example',
  port: 993,
  ssl: 1,
  username: '',
  password: 'demo',
  folder: 'INBOX',
  project: 0,
  assignee: 0,
  priority: NORMAL,
  active: 1,
  error: '',
  lockedOut: false,
  ...more,
});

/** A task with the history that its present state must have had. */
function grown(seed: Seed, id: number, customer: number, began: number): WorkTask {
  // Times in a seed are hours relative to `began`. Those of past steps count backwards through
  // `ago`; start and due dates count forwards through `written`, where a negative number lies in
  // the past.
  const { status = TO_DO, people = [], finished = [], checks = [], says = [] } = seed;
  const ago = (hours: number) => began - hours * HOUR;
  // The last two digits, the seconds, become 00, so dates look as if typed by hand: 14:30:27 turns
  // into 14:30:00.
  const written = (hours?: number) =>
    hours === undefined ? '' : dateText(began + hours * HOUR).replace(/\d\d$/, '00');
  // The first assignee is credited with taking over and finishing; with no assignees it is the
  // director.
  const worker = people[0] ?? DIRECTOR;
  // A step without hours was not taken. It gives undefined, which leaves the matching field empty
  // and drops the entry from the history.
  const step = (hours: number | undefined, by = worker) => (hours === undefined ? undefined : { by, at: ago(hours) });
  // Listed in the order of a task's life and reversed at the end, so the newest comes first, as
  // `note` keeps it. A task that came from outside has no author for its creation.
  const steps = [
    { action: 'created', step: { by: seed.source ? undefined : DIRECTOR, at: ago(seed.made) } },
    { action: 'taken over', step: step(seed.takenOver) },
    { action: 'done', step: step(seed.ended) },
    { action: 'validated', step: step(seed.validated, DIRECTOR) },
  ];
  // Ids inside a task are its own id times 100 plus the position: the second check of task 3 is
  // 301. Checks, comments and history each count from 0, so these ids are unique only within their
  // own list, for up to 100 entries. A check that begins with "x " is already done, and the mark
  // is cut from its label.
  return {
    id,
    title: seed.title,
    description: seed.description ?? '',
    status,
    priority: seed.priority ?? NORMAL,
    project: seed.project ?? 0,
    customer,
    parent: seed.parent ?? 0,
    source: seed.source ?? 0,
    tags: seed.tags ?? '',
    start: written(seed.starts),
    due: seed.dueTonight ? `${dayText(began)} 23:30:00` : written(seed.due),
    recurrence: seed.recurrence ?? 'none',
    slaHours: seed.slaHours ?? 0,
    reminder: seed.reminder ?? 0,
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
      id: id * 100 + index,
      by,
      at: ago(hours),
      content,
      attachment: '',
    })),
    history: steps
      .flatMap(({ action, step: taken }, index) =>
        taken ? [{ id: id * 100 + index, action, detail: '', ...taken }] : [],
      )
      .reverse(),
  };
}
