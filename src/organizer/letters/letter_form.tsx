/*
 * Edits the six texts of a letter, whether it is new or exists already; the letter prop decides
 * which. The typed values live in a draft, and their trimmed form decides both what is lacking and
 * what is sent. An existing letter is stored through the draft, which hands over merged values,
 * while a new one goes through a maker that lasts as long as the form. On success the draft is
 * marked as saved before the screen goes back.
 */
import { useState } from 'react';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useDraft } from '@/core/state/forms';
import { recordMaker } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { FormField, SaveBar, Screen, useAskBeforeLeaving } from '@/kit';

import {
  createCourier,
  getCourier,
  listCouriers,
  updateCourier,
  type CourierFields,
  type OrganizerCourier,
} from '../api/letters';

const NEW: CourierFields = { title: '', recipient: '', address: '', tel: '', object: '', content: '' };

/**
 * What the maker gets to see of the letters on the server: the first 50, with no search applied.
 */
const newest = async () => (await listCouriers({ query: '', start: 0, limit: 50 })).rows;

const REQUIRED = [
  ['title', 'Title'],
  ['recipient', 'Recipient'],
  ['object', 'Object¦of a letter'],
  ['content', 'Content'],
] as const;

export function LetterForm({ letter }: { letter?: OrganizerCourier }) {
  const t = useT();
  const { toast } = useAppAlert();
  const { write, busy } = useWrite();
  // A new letter has the id 0. The draft's store is called only when there is a letter, so nothing
  // is updated under that id.
  const id = letter?.id ?? 0;
  const { values, field, changed, saved, store } = useDraft<CourierFields>(id, letter ?? NEW, () => getCourier(id));
  // The initializer runs once, so a second try after a failure goes through the same maker as the
  // first.
  const [make] = useState(() => recordMaker(newest));
  useAskBeforeLeaving(changed, values.title, busy);
  const texts = trimmed(values);
  // Judged by the trimmed texts: a content of three blanks is lacking. With only a title typed,
  // the other three labels remain.
  const lacking = REQUIRED.flatMap(([name, label]) => (texts[name] ? [] : [label]));

  const create = () => make(texts, createCourier, ({ id: made, ...more }) => updateCourier(made, more));
  const save = () =>
    write(() => (letter ? store((merged) => updateCourier(id, trimmed(merged))) : create()), {
      about: texts.title,
      refused: 'Could not save',
      unreachable: letter ? undefined : MAY_EXIST,
      // Without saved() the values would still count as changed, and the way back would run into
      // the question about leaving.
      done() {
        saved();
        toast(t(letter ? 'Updated' : 'Courier created'), { type: 'success' });
      },
      back: true,
    });

  return (
    <Screen
      held={busy}
      title={t(letter ? 'Edit courier' : 'New courier')}
      footer={
        <SaveBar title={t(letter ? 'Save changes' : 'Create courier')} lacking={lacking} saving={busy} onPress={save} />
      }
    >
      <FormField
        label="Title"
        required
        {...field('title')}
        placeholder={t('Document title…')}
        autoCapitalize="sentences"
        autoFocus={!letter}
      />
      <FormField
        label="Recipient"
        required
        {...field('recipient')}
        placeholder={t('Recipient name…')}
        autoCapitalize="words"
      />
      <FormField
        label="Address"
        {...field('address')}
        placeholder={t('Postal address (optional)…')}
        autoCapitalize="sentences"
        multiline
      />
      <FormField label="Phone" {...field('tel')} placeholder={t('Phone (optional)…')} keyboardType="phone-pad" />
      <FormField
        label="Object¦of a letter"
        required
        {...field('object')}
        placeholder={t('Subject of the letter…')}
        autoCapitalize="sentences"
      />
      <FormField
        label="Content"
        required
        {...field('content')}
        placeholder={t('Letter body…')}
        autoCapitalize="sentences"
        multiline
        lines={12}
      />
    </Screen>
  );
}

/**
 * Picks the six fields by name, so that nothing else on a letter, such as its id, is sent among
 * them. Only the ends are cut; blanks and line breaks within a text stay.
 */
const trimmed = ({ title, recipient, address, tel, object, content }: CourierFields): CourierFields => ({
  title: title.trim(),
  recipient: recipient.trim(),
  address: address.trim(),
  tel: tel.trim(),
  object: object.trim(),
  content: content.trim(),
});
