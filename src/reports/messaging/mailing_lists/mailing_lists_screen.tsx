/*
 * Shows the mailing lists as cards with their numbers of recipients, and opens a form in which one
 * is made, changed or deleted. useRecords keeps the loaded lists and the row being edited, while
 * the screen supplies the server calls and the wording. ListForm trims its draft into a record on
 * each render, and lackOf judges that record as well as the merged one that an update would write.
 */
import { useT, type TextKey } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import {
  CardText,
  Empty,
  FormField,
  ListPage,
  nameOf,
  RecordCard,
  RecordEditor,
  useRecords,
  type Editing,
} from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import {
  createMailingList,
  deleteMailingList,
  listMailingLists,
  updateMailingList,
  type MailingList,
} from '../../api/mailing_lists';
import { MSG_ACCENT, MSG_COLORS, MSG_GLYPHS } from '../../kit';
import { countAddresses, sendWhole } from '../frame/recipients';

/**
 * The id 0 marks a list that is not stored yet: it gives the form its title 'New list' and keys
 * its draft.
 */
const NEW: MailingList = { id: 0, name: '', to: '', bcc: '' };
const SIGN = { glyph: MSG_GLYPHS.mail, color: MSG_COLORS.maillist };
const STILL_USED =
  'This list is still used by a scheduled report. Remove it from the report first, otherwise the report would be sent to nobody.';

/**
 * Two addresses in to and one in bcc make 3. The fields are counted apart, so an address that
 * stands in both counts twice, and hidden copies alone are enough for a list to be saved.
 */
const recipientsOf = ({ to, bcc }: MailingList) => countAddresses(to) + countAddresses(bcc);

export function MailingListsScreen() {
  const t = useT();
  const title = t('Mailing lists');
  const { loaded, editing, add, presses } = useRecords({
    title,
    question: t('Delete the list'),
    list: () => listMailingLists(),
    remove: deleteMailingList,
    called: nameOf,
    // Only a refused deletion is explained by the report that may still use the list. For other
    // failures undefined leaves the wording to useRecords.
    whyKept: ({ refused }) => (refused ? { title: t('Deletion refused'), text: t(STILL_USED) } : undefined),
  });
  // Until there is data the figures are worked out on an empty array and show 0.
  const lists = loaded.data ?? [];

  return (
    <ListPage
      favourite={makeFav('MailingLists')}
      title={title}
      subtitle={() => `${lists.length} ${t('lists')}`}
      figures={[
        { label: 'Lists', value: lists.length, color: MSG_COLORS.maillist },
        { label: 'Recipients', value: lists.reduce((sum, list) => sum + recipientsOf(list), 0), color: MSG_ACCENT },
      ]}
      of={loaded}
      placeholder={t('Name or address...')}
      searched={({ name, to }) => [name, to]}
      renderCard={(list) => (
        <RecordCard
          title={nameOf(list)}
          sign={SIGN}
          pill={{ title: String(recipientsOf(list)), color: MSG_ACCENT }}
          {...presses(list)}
        >
          {list.to ? <CardText lines={2}>{inOneLine(list.to)}</CardText> : null}
          {list.bcc ? <CardText lines={1}>{`${t('Bcc')}: ${inOneLine(list.bcc)}`}</CardText> : null}
        </RecordCard>
      )}
      empty={
        <Empty
          glyph={MSG_GLYPHS.maillist}
          title={t('No list')}
          subtitle={t('A mailing list groups the recipients of a scheduled report or an alert.')}
        />
      }
      onAdd={add}
    >
      {editing && <ListForm editing={editing} />}
    </ListPage>
  );
}

/** Why it can't be saved yet. */
function lackOf(list: MailingList): TextKey | undefined {
  // Expects trimmed texts, as ListForm passes them: a name of blanks alone would get through here.
  if (!list.name) return 'A name is required.';
  return recipientsOf(list) ? undefined : 'Add at least one recipient.';
}

/** A card has room for more addresses than it has lines. */
const inOneLine = (addresses: string) => addresses.trim().replace(/[,;]?\s*\n\s*/g, ', ');

function ListForm({ editing }: { editing: Editing<MailingList> }) {
  const t = useT();
  const opened = editing.row ?? NEW;
  const { values, field, changed } = useDraft(opened.id, opened);
  // The trimmed copy is what gets checked and saved, while the fields go on showing the values as
  // typed. Trimming the draft itself would take away a blank or a line break just as it is
  // entered.
  const list = { id: values.id, name: values.name.trim(), to: values.to.trim(), bcc: values.bcc.trim() };

  return (
    <RecordEditor
      title={t(list.id ? 'Edit the list' : 'New list')}
      editing={editing}
      changed={changed}
      lacking={lackOf(list)}
      record={list}
      lists={['to', 'bcc']}
      create={createMailingList}
      update={(both) => sendWhole(t, lackOf(both), () => updateMailingList(both))}
    >
      <FormField label="Name" {...field('name')} autoCapitalize="sentences" />
      <FormField
        label="Recipients"
        hint="One address per line or separated by commas."
        {...field('to')}
        keyboardType="email-address"
        multiline
      />
      <FormField label="Bcc" hint="Hidden copies. Optional." {...field('bcc')} keyboardType="email-address" multiline />
    </RecordEditor>
  );
}
