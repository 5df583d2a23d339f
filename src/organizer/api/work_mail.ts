/** Tasks and mail: what is sent about a task, the mailboxes whose mail becomes tasks, the replies that wait for a person. */
import { fields, flag, integer, record, text } from '@/core/server/read';

import { orgRead, orgReadOne, orgTell, orgWrite, orgWriteOnce } from './requests';
import { DEFAULT_PRIORITY } from './work_tasks';

const readPriority = (value: unknown) => integer(value, DEFAULT_PRIORITY);

export type OrganizerMailbox = ReturnType<typeof readMailbox>;
const readMailbox = fields({
  id: integer,
  name: text,
  imap_host: text,
  imap_port: (value) => integer(value) || 993,
  imap_ssl: flag,
  username: text,
  folder: text,
  /** What the tasks from its mail get, 0 for none. */
  def_project: integer,
  def_assignee: integer,
  def_priority: readPriority,
  active: flag,
  last_check: text,
  last_error: text,
});

export type MailboxFields = Omit<OrganizerMailbox, 'id' | 'last_check' | 'last_error'>;

/** A reply that the server has drafted. */
export type OrganizerAiDraft = ReturnType<typeof readDraft>;
const readDraft = fields({
  id: integer,
  task_title: text,
  priority: readPriority,
  subject: text,
  to_email: text,
  cc: text,
  /** Only in a draft that was read alone. */
  body: text,
  body_excerpt: text,
  error: text,
});

const PLUG = 'WorkMail';

/** Of a mail whose sending got no answer. */
export const MAY_BE_SENT = 'The server did not answer, and the email may have been sent.';

export const sendTaskMail = (mail: { work_id: number; to: string; subject: string; body: string }) =>
  orgTell(PLUG, 'send', { ...mail, kind: 'report', cc: '' });

export const listMailboxes = async () => (await orgRead(PLUG, 'mailbox_list')).rows.map(readMailbox);

/** Without a password it keeps the one that it has. */
export async function saveMailbox(id: number, box: MailboxFields, password = ''): Promise<void> {
  const { name, imap_host, imap_port, imap_ssl, username, folder } = box;
  const { def_project, def_assignee, def_priority, active } = box;
  const write = id ? orgWrite : orgWriteOnce;
  await write(PLUG, 'mailbox_save', {
    id,
    name,
    imap_host,
    imap_port,
    imap_ssl: Number(imap_ssl),
    username,
    password,
    folder,
    def_project,
    def_assignee,
    def_priority,
    active: Number(active),
  });
}

export const deleteMailbox = (id: number) => orgWrite(PLUG, 'mailbox_del', { id });

/** Has the server read all mailboxes now; gives how many tasks came of it. */
export const ingestMailNow = async () => integer(record(await orgTell(PLUG, 'ingest_now')).created);

export const listAiDrafts = async () => (await orgRead(PLUG, 'draft_list')).rows.map(readDraft);

export const getAiDraft = (id: number) => orgReadOne(PLUG, 'draft_get', { id }, readDraft);

export interface DraftFields {
  to: string;
  cc: string;
  subject: string;
  body: string;
  priority: number;
}

export const saveAiDraft = (id: number, draft: DraftFields) => orgWrite(PLUG, 'draft_save', { id, ...draft });

export const sendAiDraft = (id: number) => orgWriteOnce(PLUG, 'draft_send', { id });

/** Whoever is refused learns that a colleague has dealt with it; the first one's repetition would be refused too. */
export const rejectAiDraft = (id: number) => orgWriteOnce(PLUG, 'draft_reject', { id });
