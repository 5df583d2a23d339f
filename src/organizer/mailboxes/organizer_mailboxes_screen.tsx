import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { useWrite } from '@/core/state/write';
import { Empty, IconButton, ListPage, nameOf, TONES, useRecords } from '@/kit';

import { deleteMailbox, ingestMailNow, listMailboxes } from '../api/work_mail';
import { listProjects } from '../api/projects';
import { listMembers } from '../api/work_tasks';
import { ORG_ACCENT } from '../kit';
import { MailboxCard } from './mailbox_card';
import { MailboxEditor } from './mailbox_editor';

/** The mailboxes that the server reads, to make a task of each mail. */
export function OrganizerMailboxesScreen() {
  const t = useT();
  const title = t('Mailboxes');
  const { loaded, editing, add, presses, askToDelete } = useRecords({
    title,
    question: t('Delete'),
    list: listMailboxes,
    remove: deleteMailbox,
    called: nameOf,
    asks: (name) => `${name} — ${t('Delete this mailbox?')}`,
  });
  const projects = useChoices(listProjects);
  const members = useChoices(listMembers);
  const { write, busy: isReadingMail } = useWrite();
  const boxes = loaded.data ?? [];
  const inError = boxes.filter(({ last_error }) => last_error).length;

  const readMail = () =>
    write(ingestMailNow, {
      title,
      refused: 'Failed',
      ended: loaded.reloadQuietly,
      tell: (created) => ({ title, text: `${created} ${t('tasks created')}` }),
    });

  return (
    <ListPage
      title={title}
      actions={<IconButton glyph="cloud-download" label="Read mail now" busy={isReadingMail} onPress={readMail} />}
      figures={[
        { label: 'Mailboxes', value: boxes.length, color: ORG_ACCENT },
        { label: 'Active', value: boxes.filter(({ active }) => active).length, color: TONES.green },
        { label: 'In error', value: inError, color: inError ? TONES.red : TONES.green },
      ]}
      of={loaded}
      renderCard={(box) => <MailboxCard box={box} onPress={presses(box).onPress} onDelete={() => askToDelete(box)} />}
      empty={
        <Empty
          glyph="mail"
          title={t('No mailbox')}
          subtitle={t('Connect an IMAP mailbox to turn incoming emails into tasks.')}
        />
      }
      onAdd={add}
    >
      {editing && <MailboxEditor editing={editing} projects={projects} members={members} />}
    </ListPage>
  );
}
