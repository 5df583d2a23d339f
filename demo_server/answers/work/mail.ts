/** Mail that becomes tasks, and mail about them. None leaves the demonstration. */
import { refused, type Answers, type Context } from '../../context';
import { dateText } from '../../world/clock';
import { customersOf } from '../../world/customers';
import { DONE, managing } from '../messaging/records';
import { letter, lettersUntil } from './letters';
import { note, type Doer } from './lifecycle';
import { workOf } from './seed';
import { doerOf } from './tasks';
import { NORMAL, TO_DO, type Draft, type Mailbox, type WorkTask } from './types';

/**
 * The `source` of a task that came by mail. It must not be 0, since `source` is elsewhere tested
 * for being set.
 */
const MAIL = 1;

/** The first recipient that no mail can reach, "" when there is nobody at all. */
function unreachable(...lists: (string | undefined)[]) {
  // Three outcomes: undefined when every address will do, the first bad address, or "" when none
  // was given. As "" is falsy, callers must compare with undefined. Commas and semicolons both
  // separate, and a missing list adds nothing.
  const all = lists.flatMap((list) => list?.split(/[,;]/) ?? []).map((one) => one.trim());
  const given = all.filter(Boolean);
  // Asks for one @, no spaces, and a dot in the domain with something on both sides.
  return given.length ? given.find((one) => !/^[^\s@]+@[^\s@]+\.[^\s@.]+$/.test(one)) : '';
}

/**
 * Takes what `unreachable` found; "" selects the message about a missing recipient.
 */
const wrongAddress = ({ say }: Doer, address: string) =>
  refused(
    address
      ? say(`Bad address: ${address}`, `Adresse incorrecte : ${address}`)
      : say('No recipient.', 'Aucun destinataire.'),
  );

/**
 * Leaves the id out, so that assigning the result to an old mailbox can't change it. The last
 * check and its error are carried over, as the form doesn't send them. A newly typed password
 * lifts `lockedOut`; saving without one leaves the lock in place.
 */
function readMailbox({ params }: Context, old?: Mailbox): Omit<Mailbox, 'id'> {
  return {
    name: params.name?.trim() ?? '',
    host: params.imap_host?.trim() ?? '',
    port: Number(params.imap_port) || 0,
    ssl: Number(params.imap_ssl) || 0,
    username: params.username ?? '',
    // An empty one keeps the old.
    password: params.password || (old?.password ?? ''),
    folder: params.folder || 'INBOX',
    project: Number(params.def_project) || 0,
    assignee: Number(params.def_assignee) || 0,
    priority: Number(params.def_priority ?? NORMAL),
    active: Number(params.active) || 0,
    checked: old?.checked,
    error: old?.error ?? '',
    lockedOut: (old?.lockedOut ?? false) && !params.password,
  };
}

/** Gives a letter to a mailbox: a task with its defaults, and an answer that waits to be looked over. */
function receive(context: Context, box: Mailbox, number: number) {
  const work = workOf(context.fleet);
  const { nextId, now } = doerOf(context);
  // Customers without an address can't have written.
  const writers = customersOf(context.fleet).filter(({ email }) => email);
  // Spreads the letters over the customers, always in the same way: with 8 writers, letter 0 comes
  // from index 3, letter 1 from 8 % 8 = 0 and letter 2 from 13 % 8 = 5. With no writers the
  // remainder is NaN, no writer is found, and the task gets customer 0 and the draft an empty
  // recipient.
  const writer = writers[(number * 5 + 3) % writers.length];
  const { subject, body, answer } = letter(number);
  const task: WorkTask = {
    id: nextId(),
    title: subject,
    description: body,
    status: TO_DO,
    priority: box.priority,
    project: box.project,
    customer: writer?.id ?? 0,
    parent: 0,
    source: MAIL,
    tags: '',
    start: '',
    due: '',
    recurrence: 'none',
    slaHours: 24,
    reminder: 0,
    progress: 0,
    created: now,
    checklist: [],
    comments: [],
    history: [],
    assignees: box.assignee ? [{ id: box.assignee, done: false }] : [],
  };
  // `me` is cleared because the server made this task, not the person who asked for the mail to be
  // read.
  note({ ...doerOf(context), me: undefined }, task, 'created', `${box.name}: ${writer?.email ?? ''}`);
  work.tasks.push(task);
  // Newest first. The draft holds the task's id, by which `draft_send` later notes the mail in the
  // right history.
  work.drafts.unshift({
    id: nextId(),
    task: task.id,
    priority: box.priority,
    subject: `Re: ${subject}`,
    to: writer?.email ?? '',
    cc: '',
    body: answer,
    error: '',
  });
}

/**
 * Checks each active mailbox first, then deals out the letters that have arrived since the last
 * reading. `lettersRead` is the only record of what was already turned into tasks, so it has to
 * move on after the loop.
 */
function readAll(context: Context) {
  const { fleet, world, now } = context;
  const work = workOf(fleet);
  const active = work.mailboxes.filter((box) => box.active);
  for (const box of active) {
    box.checked = now;
    // Worked out afresh at each reading, so an error disappears once its cause is gone. The host
    // is judged before the login.
    box.error = !box.host.includes('.')
      ? `Unknown host ${box.host}`
      : box.lockedOut || !box.password
        ? `LOGIN failed: invalid credentials for ${box.username}`
        : '';
  }
  const open = active.filter(({ error }) => !error);
  // With no mailbox open, nothing counts as arrived: `created` is 0 and the letters wait for a
  // later reading.
  const arrived = open.length ? lettersUntil(world, now) : work.lettersRead;
  const created = arrived - work.lettersRead;
  // Deals by letter number: with two open mailboxes, letter 3 goes to the second and letter 4 to
  // the first. The loop doesn't run when `open` is empty, so the remainder has a divisor.
  for (let number = work.lettersRead; number < arrived; number++) receive(context, open[number % open.length]!, number);
  work.lettersRead = arrived;
  return { success: true, created };
}

/**
 * Wraps a handler that needs an existing mailbox; an unknown id is refused before the handler
 * runs.
 */
const onMailbox = (answer: (context: Context, box: Mailbox) => unknown) =>
  managing((context) => {
    const box = workOf(context.fleet).mailboxes.find(({ id }) => id === Number(context.params.id));
    return box ? answer(context, box) : refused('_NOT_FOUND_');
  });

/**
 * Without `old` it creates. `mailbox_save` decides by the id: a number other than 0 goes through
 * `onMailbox`, anything else makes a new mailbox. Both checks come before the first change, so a
 * refusal leaves the stored mailbox untouched.
 */
function saveMailbox(context: Context, old?: Mailbox) {
  const { say, nextId } = doerOf(context);
  const { mailboxes } = workOf(context.fleet);
  const given = readMailbox(context, old);
  if (!given.name || !given.host)
    return refused(say('A mailbox needs a name and a host.', 'Une boîte a besoin d’un nom et d’un serveur.'));
  // A missing or unreadable port was read as 0 and ends here.
  if (given.port < 1 || given.port > 65_535)
    return refused(say('The port must be from 1 to 65535.', 'Le port doit aller de 1 à 65535.'));
  if (old) Object.assign(old, given);
  else mailboxes.push({ ...given, id: nextId() });
  // Without `old`, the last mailbox is the one just added.
  return { ...DONE, id: old?.id ?? mailboxes.at(-1)!.id };
}

/**
 * Sending and rejecting both remove the draft, so an id that isn't found is reported as already
 * dealt with.
 */
const onDraft = (answer: (context: Context, draft: Draft) => unknown) =>
  managing((context) => {
    const draft = workOf(context.fleet).drafts.find(({ id }) => id === Number(context.params.id));
    return draft
      ? answer(context, draft)
      : refused(doerOf(context).say('Somebody has dealt with this reply.', 'Quelqu’un a déjà traité cette réponse.'));
  });

/**
 * Leaves the body out: the list adds an excerpt of at most 160 characters, `draft_get` the whole
 * text. The title is null when the task is gone.
 */
const draftRow = (context: Context, { id, task, priority, subject, to, cc, error }: Draft) => ({
  id,
  task_id: task,
  priority,
  subject,
  to_email: to,
  cc,
  error,
  task_title: workOf(context.fleet).tasks.find((one) => one.id === task)?.title ?? null,
});

/**
 * Puts a new array in place of the old one, so the drafts must be read from `workOf` again
 * afterwards.
 */
function takeOut({ fleet }: Context, draft: Draft) {
  const work = workOf(fleet);
  work.drafts = work.drafts.filter((one) => one !== draft);
  return DONE;
}

/**
 * Mail needs no task: an id that matches none leaves no trace and is no error.
 */
function noteMail(context: Context, id: number, to: string) {
  const task = workOf(context.fleet).tasks.find((one) => one.id === id);
  if (task) note(doerOf(context), task, 'mail', to);
}

export const mailAnswers: Answers = {
  'plug/WorkMail/mailbox_list': managing(({ fleet }) => ({
    rows: workOf(fleet).mailboxes.map((box) => ({
      id: box.id,
      name: box.name,
      imap_host: box.host,
      imap_port: box.port,
      imap_ssl: box.ssl,
      username: box.username,
      folder: box.folder,
      def_project: box.project,
      def_assignee: box.assignee,
      def_priority: box.priority,
      active: box.active,
      last_error: box.error,
      last_check: box.checked === undefined ? null : dateText(box.checked),
    })),
  })),
  'plug/WorkMail/mailbox_save': (context) =>
    Number(context.params.id) ? onMailbox(saveMailbox)(context) : managing(saveMailbox)(context),
  'plug/WorkMail/mailbox_del': onMailbox(({ fleet }, box) => {
    const work = workOf(fleet);
    // Only the mailbox goes; tasks and drafts made from its letters stay.
    work.mailboxes = work.mailboxes.filter((one) => one !== box);
    return DONE;
  }),
  'plug/WorkMail/ingest_now': managing(readAll),

  'plug/WorkMail/send': managing((context) => {
    const { params } = context;
    // Copies are held to the same test as the main recipients.
    const bad = unreachable(params.to, params.cc);
    if (bad !== undefined) return wrongAddress(doerOf(context), bad);
    noteMail(context, Number(params.work_id), params.to!);
    return DONE;
  }),

  'plug/WorkMail/draft_list': (context) => ({
    rows: workOf(context.fleet).drafts.map((draft) => ({
      ...draftRow(context, draft),
      body_excerpt: draft.body.replace(/\s+/g, ' ').slice(0, 160),
    })),
  }),
  'plug/WorkMail/draft_get': (context) => ({
    rows: workOf(context.fleet)
      .drafts.filter(({ id }) => id === Number(context.params.id))
      .map((draft) => ({ ...draftRow(context, draft), body: draft.body })),
  }),
  'plug/WorkMail/draft_save': onDraft(({ params }, draft) => {
    // A field that isn't sent is emptied, not kept. Addresses are not tested until the draft is
    // sent, so a half-written one can be saved.
    const { to = '', cc = '', subject = '', body = '', priority = NORMAL } = params;
    Object.assign(draft, { to, cc, subject, body, priority: Number(priority) });
    return DONE;
  }),
  'plug/WorkMail/draft_send': onDraft((context, draft) => {
    const bad = unreachable(draft.to, draft.cc);
    if (bad !== undefined) {
      // Kept on the draft, which stays in the list with its error and can be corrected and sent
      // again.
      draft.error = `550 5.1.2 ${bad}: bad destination`;
      return wrongAddress(doerOf(context), bad);
    }
    noteMail(context, draft.task, draft.to);
    return takeOut(context, draft);
  }),
  'plug/WorkMail/draft_reject': onDraft(takeOut),
};
