/*
 * Lets the user write a mail about a task and send it. The fields live in a draft keyed by the
 * task's id; sending hands that draft to a single write, which is told what to say and call for
 * each outcome.
 */
import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { Editor, FormField } from '@/kit';

import { MAY_BE_SENT, sendTaskMail } from '../api/work_mail';
import type { OrganizerTask } from '../api/work_tasks';

interface MailComposerProps {
  task: OrganizerTask;
  /** The mail may have left: the task's history then has a new entry. */
  onEnded: () => void;
  onClose: () => void;
}

/** Tells somebody about a task. */
export function MailComposer({ task, onEnded, onClose }: MailComposerProps) {
  const t = useT();
  // Recipient and message start empty and have to be typed; only the subject is filled in
  // beforehand.
  const form = useDraft(task.id, { to: '', subject: `[${t('Task')}] ${task.title}`, body: '' });
  const { write, busy } = useWrite();
  const { to, subject, body } = form.values;

  // No answer doesn't prove that no mail left, so that case has a text of its own, apart from a
  // refusal. The recipient is trimmed here, while subject and message go out as typed.
  const send = () =>
    write(() => sendTaskMail({ work_id: task.id, to: to.trim(), subject, body }), {
      title: t('Send email'),
      refused: 'Failed',
      unreachable: MAY_BE_SENT,
      ended: onEnded,
      done: form.saved,
      tell: { title: t('Send email'), text: t('Email sent.') },
      back: onClose,
    });

  // Blanks alone count as missing in recipient and message; an empty subject is allowed.
  return (
    <Editor
      title={t('Send email')}
      subtitle={task.title}
      changed={form.changed}
      saving={busy}
      onSave={send}
      saveTitle={t('Send')}
      missing={to.trim() && body.trim() ? undefined : t('Recipient and body are required.')}
      onClose={onClose}
    >
      <FormField
        label="Recipient"
        {...form.field('to')}
        keyboardType="email-address"
        autoComplete="email"
        placeholder="name@company.example"
      />
      <FormField label="Subject" {...form.field('subject')} autoCapitalize="sentences" />
      <FormField label="Message" {...form.field('body')} autoCapitalize="sentences" multiline lines={11} />
    </Editor>
  );
}
