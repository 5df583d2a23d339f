/*
 * Shows one drafted reply in an editor, where its fields can be corrected before it is stored,
 * sent or rejected. The three actions share one write helper, so its busy flag disables their
 * buttons together. Sending first stores the merged fields and only then asks for the reply to go
 * out; sending and rejecting both pass through dealWith, which settles a lost answer by reading
 * the draft again. The parent hears of a sent or rejected reply through onDealtWith, but not of a
 * mere save.
 */
import { Alert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import { gotNoAnswer, Refused } from '@/core/server/replies';
import { useForm, type Form } from '@/core/state/forms';
import { soon, thisAccount } from '@/core/state/soon';
import { useWrite } from '@/core/state/write';
import { Button, Editor, FormField, IconButton, LoadedView, SaveBar, TONES, UI_GLYPHS } from '@/kit';
import { Notice } from '@/kit/states/notice';

import {
  getAiDraft,
  MAY_BE_SENT,
  rejectAiDraft,
  saveAiDraft,
  sendAiDraft,
  type OrganizerAiDraft,
} from '../api/work_mail';

interface DraftReviewProps {
  /** As it was listed. */
  draft: OrganizerAiDraft;
  /** It has left the queue. */
  onDealtWith: () => void;
  /** Something was sent to the server, whatever came of it. */
  onEnded: () => void;
  onClose: () => void;
}

/**
 * A change made elsewhere to one of these four holds back a sending. A changed priority does not,
 * though it is stored along with them.
 */
const WRITTEN = ['to_email', 'cc', 'subject', 'body'] as const;

/** A person corrects a drafted reply, then keeps, sends or rejects it. */
export function DraftReview({ draft, onDealtWith, onEnded, onClose }: DraftReviewProps) {
  const t = useT();
  const { id, task_title } = draft;
  // Both functions read the same draft, but the first falls back to the listed one when the server
  // gives null, while the second passes the null on.
  const form = useForm(
    id,
    async () => (await getAiDraft(id)) ?? draft,
    draft,
    () => getAiDraft(id),
  );
  const { write, busy, running } = useWrite();
  const title = t('AI Replies');
  const told = { title, refused: 'Failed' as const, ended: onEnded, back: onClose };
  const { to_email: to, body } = form.values;

  const store = async ({ toSend = false } = {}) => {
    await form.store((merged, _, theirs) => {
      // Nobody sends what he has not read.
      const news = WRITTEN.filter((name) => theirs[name] !== form.was[name]).map((name) => theirs[name]);
      // A single differing field stops the sending before saveAiDraft is reached. If only the
      // subject has become "Vans" elsewhere, the message is the notice, a blank line and "Vans". A
      // plain save skips this check and stores the merged values.
      if (toSend && news.length) {
        form.reload();
        throw new Refused([t('This has been changed meanwhile'), ...news].join('\n\n'));
      }
      // What the merged values lack comes from the listed draft, so that the call carries all five
      // fields.
      const { to_email, cc, subject, body: text, priority } = { ...draft, ...merged };
      return saveAiDraft(id, { to: to_email, cc, subject, body: text, priority });
    });
    form.saved();
  };
  /** An empty one would replace what the server has drafted. */
  const unlessEmpty = (go: () => void) =>
    to.trim() && body.trim() ? go() : Alert.alert(title, t('Recipient and body are required.'));

  const save = () => unlessEmpty(() => write(() => store(), { ...told, key: 'save' }));
  const storeAndSend = async () => {
    // Taken before the first await and called after it: an account noted only after the storing
    // could already be another one.
    const stays = thisAccount();
    await store({ toSend: true });
    stays();
    // The catch hangs on the sending alone. A failure while storing leaves the function earlier
    // and is told as it is.
    await dealWith(id, sendAiDraft).catch(doubt);
  };
  // The question names the recipient as the form has it. Should another one have been stored
  // meanwhile, the check in store() stops the sending, so no reply goes to somebody whom the user
  // was not asked about.
  const send = () =>
    unlessEmpty(() =>
      write(storeAndSend, {
        ...told,
        key: 'send',
        ask: { title: t('Send'), text: fill(t('Send this reply to {0} ?'), to), accept: t('Send') },
        done: onDealtWith,
        tell: { title, text: t('Email sent.') },
      }),
    );
  // Stores nothing first, so corrections in the form are not sent, and empty fields are no
  // obstacle.
  const reject = () =>
    write(() => dealWith(id, rejectAiDraft), {
      ...told,
      key: 'reject',
      ask: {
        title: t('Reject'),
        text: t('Reject this AI reply? It will leave the queue.'),
        accept: t('Reject'),
        danger: true,
      },
      done: onDealtWith,
    });

  // The buttons hang on form.read just as the fields do: until the draft has been read there is
  // nothing to save, send or reject.
  return (
    <Editor
      title={t('Review reply')}
      subtitle={task_title}
      changed={form.changed}
      saving={busy}
      onClose={onClose}
      actions={
        form.read && (
          <IconButton
            glyph={UI_GLYPHS.check}
            label="Save"
            busy={running.includes('save')}
            disabled={busy}
            onPress={save}
          />
        )
      }
      footer={
        form.read && (
          <SaveBar
            title={t('Send')}
            glyph="paperplane"
            saving={running.includes('send')}
            disabled={busy}
            onPress={send}
          >
            <Button
              title={t('Reject')}
              variant="secondary"
              loading={running.includes('reject')}
              disabled={busy}
              onPress={reject}
            />
          </SaveBar>
        )
      }
    >
      <LoadedView of={{ ...form, data: form.read || undefined }} withReason>
        {() => <DraftFields form={form} />}
      </LoadedView>
    </Editor>
  );
}

/** Without an answer the queue tells whether the reply has left it. */
async function dealWith(id: number, send: (id: number) => Promise<unknown>) {
  try {
    await send(id);
  } catch (failure) {
    // Only a lost answer together with a draft that now reads as null counts as done. A refusal is
    // passed on without the second read, and so is a lost answer while the draft is still there.
    if (!gotNoAnswer(failure) || (await soon(getAiDraft(id))) !== null) throw failure;
  }
}

/** Unlike a reply that could not be stored, one whose sending got no answer may be on its way. */
function doubt(failure: unknown): never {
  throw gotNoAnswer(failure) ? new Refused(MAY_BE_SENT) : failure;
}

function DraftFields({ form: { field, values } }: { form: Form<OrganizerAiDraft> }) {
  return (
    <>
      <FormField label="Recipient" {...field('to_email')} keyboardType="email-address" />
      <FormField label="Cc" {...field('cc')} keyboardType="email-address" />
      <FormField label="Subject" {...field('subject')} autoCapitalize="sentences" />
      <FormField label="Message" {...field('body')} autoCapitalize="sentences" multiline lines={11} />
      {values.error ? (
        <Notice glyph={UI_GLYPHS.warning} color={TONES.red}>
          {values.error}
        </Notice>
      ) : null}
    </>
  );
}
