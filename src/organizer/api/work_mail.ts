/** Tasks and mail: what is sent about a task, the mailboxes whose mail becomes tasks, the replies that wait for a person. */
import { flag, integer, record, text, type Row } from '@/core/server/read';

import { orgRead, orgReadOne, orgWrite, orgWriteOnce } from './requests';
import { DEFAULT_PRIORITY } from './work_tasks';

export interface MailboxFields {
  name: string;
  imap_host: string;
  imap_port: number;
  imap_ssl: boolean;
  username: string;
  folder: string;
  /** What the tasks from its mail get, 0 for none. */
  def_project: number;
  def_assignee: number;
  def_priority: number;
  active: boolean;
}

export interface OrganizerMailbox extends MailboxFields {
  id: number;
  last_check: string;
  last_error: string;
}

/** A reply that the server has drafted. */
export interface OrganizerAiDraft {
  id: number;
  task_title: string;
  priority: number;
  subject: string;
  to_email: string;
  cc: string;
  /** Only in a draft that was read alone. */
  body: string;
  body_excerpt: string;
  error: string;
}

const PLUG = 'WorkMail';

/** Of a mail whose sending got no answer. */
export const MAY_BE_SENT = 'The server did not answer, and the email may have been sent.';

export const sendTaskMail = (mail: { work_id: number; to: string; subject: string; body: string }) =>
  orgWriteOnce(PLUG, 'send', { ...mail, kind: 'report', cc: '' });

export async function listMailboxes(): Promise<OrganizerMailbox[]> {
  return (await orgRead(PLUG, 'mailbox_list')).rows.map((row) => ({
    id: integer(row.id),
    name: text(row.name),
    imap_host: text(row.imap_host),
    imap_port: integer(row.imap_port) || 993,
    imap_ssl: flag(row.imap_ssl),
    username: text(row.username),
    folder: text(row.folder),
    def_project: integer(row.def_project),
    def_assignee: integer(row.def_assignee),
    def_priority: integer(row.def_priority, DEFAULT_PRIORITY),
    active: flag(row.active),
    last_check: text(row.last_check),
    last_error: text(row.last_error),
  }));
}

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
export const ingestMailNow = async () => integer(record(await orgWriteOnce(PLUG, 'ingest_now')).created);

export const listAiDrafts = async () => (await orgRead(PLUG, 'draft_list')).rows.map(readDraft);

export const getAiDraft = (id: number) => orgReadOne(PLUG, 'draft_get', { id }, readDraft);

const readDraft = (row: Row): OrganizerAiDraft => ({
  id: integer(row.id),
  task_title: text(row.task_title),
  priority: integer(row.priority, DEFAULT_PRIORITY),
  subject: text(row.subject),
  to_email: text(row.to_email),
  cc: text(row.cc),
  body: text(row.body),
  body_excerpt: text(row.body_excerpt),
  error: text(row.error),
});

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
