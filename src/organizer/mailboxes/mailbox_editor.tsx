/*
 * Creates or changes a mailbox, along with the defaults for the tasks made from its mail. The form
 * differs from the stored record in two points: the port is text while it is being typed, and
 * there is a password, which starts empty. Each render turns the typed values into the record to
 * be sent, filling in the usual port and folder where they were left blank, and checks it for what
 * is lacking. The password is handed to the server beside the record and is taken out before the
 * list hears of the change.
 */
import { useT } from '@/core/i18n';
import type { Choices } from '@/core/state/choices';
import { useDraft } from '@/core/state/forms';
import {
  FormField,
  FormSwitch,
  NumberField,
  numberText,
  readNumber,
  RecordEditor,
  SectionTitle,
  SelectField,
  type Editing,
} from '@/kit';

import type { OrganizerProject } from '../api/projects';
import { saveMailbox, type MailboxFields, type OrganizerMailbox } from '../api/work_mail';
import { DEFAULT_PRIORITY, type OrganizerMember } from '../api/work_tasks';
import { namedOptions } from '../shared/named_options';
import { TASK_PRIORITIES } from '../shared/work_looks';

/**
 * Both the starting values of a new mailbox and what a cleared field falls back to, in an existing
 * one too.
 */
const [USUAL_PORT, USUAL_FOLDER] = [993, 'INBOX'];
/**
 * 65,535 is the highest port that TCP knows. Field and check share this one range.
 */
const PORTS = { min: 1, max: 65_535, whole: true };

const NEW: MailboxFields = {
  name: '',
  imap_host: '',
  imap_port: USUAL_PORT,
  imap_ssl: true,
  username: '',
  folder: USUAL_FOLDER,
  def_project: 0,
  def_assignee: 0,
  def_priority: DEFAULT_PRIORITY,
  active: true,
};

interface Sent extends MailboxFields {
  /** Left out it stays as it is. */
  password?: string;
}

/** Another host knows nothing of these, and must not be told the password. */
const ACCESS = [{ kinds: ['imap_host'], fields: ['imap_port', 'imap_ssl', 'username', 'password'] }] as const;

type Changes = Partial<OrganizerMailbox>;
/**
 * Removes the key itself and does not just blank it, so no password field gets into the rows of
 * the list.
 */
const withoutPassword = ({ password: _, ...changes }: Changes & { password?: string }): Changes => changes;

interface MailboxEditorProps {
  editing: Editing<OrganizerMailbox>;
  projects: Choices<OrganizerProject>;
  members: Choices<OrganizerMember>;
}

export function MailboxEditor({ editing, projects, members }: MailboxEditorProps) {
  const t = useT();
  const { row } = editing;
  const opened = row ?? NEW;
  // A port that is being typed may be empty for a while, which a number could not express. The
  // password starts empty for an existing mailbox too, so opening the editor never brings back one
  // typed earlier.
  const { values, field, changed } = useDraft(row?.id ?? 0, {
    ...opened,
    imap_port: numberText(opened.imap_port),
    password: '',
  });
  // Parted from the rest, so that the record has a password only when one was typed.
  const { password, ...typed } = values;
  // A cleared port gives neither a value nor an error, and 993 is used. One outside the range,
  // such as 70000, gives an error, which is told as lacking.
  const port = readNumber(typed.imap_port, PORTS);
  const box: Sent = {
    ...typed,
    name: typed.name.trim(),
    // A phone's keyboard leaves a blank behind the word that it completes.
    imap_host: typed.imap_host.trim(),
    imap_port: port.value ?? USUAL_PORT,
    folder: typed.folder || USUAL_FOLDER,
  };
  // Only the first problem is told, in the order name, host, port. The undefined at the end turns
  // the false of a passed check into nothing lacking.
  const lacking =
    (!box.name && 'Name is required.') || (!box.imap_host && 'IMAP host is required.') || port.error || undefined;
  // Members have a fullname where namedOptions is given a name.
  const people = members.options.map(({ id, fullname }) => ({ id, name: fullname }));

  // Creating saves under the id 0, updating under that of the record. Either way the password goes
  // as an argument of its own, as an empty text if none was typed, which keeps the current one.
  return (
    <RecordEditor
      title={t(row ? 'Edit mailbox' : 'New mailbox')}
      // The password goes to the server alone: the list must not keep it.
      editing={{ ...editing, onStored: (changes: Changes) => editing.onStored(withoutPassword(changes)) }}
      changed={changed}
      lacking={lacking}
      // No list tells whether it was stored, so after a lost answer nobody may say so.
      record={password ? { ...box, password } : box}
      together={ACCESS}
      sayChoice={({ imap_host }) => imap_host}
      create={(created) => saveMailbox(0, created, password)}
      update={(updated) => saveMailbox(updated.id, updated, password)}
    >
      <FormField label="Name" {...field('name')} autoCapitalize="sentences" />
      <FormField label="IMAP host" {...field('imap_host')} />
      <NumberField label="IMAP port" {...field('imap_port')} {...PORTS} placeholder={String(USUAL_PORT)} />
      {/* The browser and the phone would fill in the login of whoever is signed in. */}
      <FormField label="Username" {...field('username')} autoComplete="off" importantForAutofill="no" />
      <FormField
        label="Password"
        {...field('password')}
        hint={row && 'Leave empty to keep the current password.'}
        secure
        autoComplete="new-password"
        importantForAutofill="no"
      />
      <FormField label="Folder" {...field('folder')} placeholder={USUAL_FOLDER} />

      <SectionTitle title={t('Defaults applied to created tasks')} />
      <SelectField
        label="Project"
        glyph="list"
        {...field('def_project')}
        onOpen={projects.retry}
        options={[{ value: 0, label: 'No project' }, ...namedOptions(projects.options, { id: opened.def_project })]}
        searchable
      />
      <SelectField
        label="Assignee"
        glyph="user"
        {...field('def_assignee')}
        onOpen={members.retry}
        options={namedOptions(people, { id: opened.def_assignee })}
        placeholder={t('Nobody assigned')}
        searchable
      />
      <SelectField
        label="Priority"
        glyph="warning"
        {...field('def_priority')}
        options={TASK_PRIORITIES.map(({ id, label }) => ({ value: id as number, label }))}
      />

      <FormSwitch label="SSL / TLS" {...field('imap_ssl')} />
      <FormSwitch label="Active" {...field('active')} />
    </RecordEditor>
  );
}
