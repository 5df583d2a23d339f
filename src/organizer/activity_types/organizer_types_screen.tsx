/*
 * Lists the activity types as cards and lets the user add, edit or delete them. `useRecords`
 * carries the state between these steps; the screen gives it the server calls and the texts, and
 * mounts the editor as long as `editing` is set.
 */
import { StyleSheet } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { titleOf, useT } from '@/core/i18n';
import { useReloadOnFocus } from '@/core/state/poll';
import { Empty, fmtAmount, ListPage, Pill, Pills, RecordCard, Text, useRecords } from '@/kit';

import { deleteType, listTypes, type OrganizerActivityType } from '../api/activity_types';
import { classOf } from '../shared/classifications';
import { TypeEditor } from './type_editor';

/** The reasons that customer activities can have. */
export function OrganizerTypesScreen() {
  const t = useT();
  const { toast } = useAppAlert();
  const { loaded, editing, add, askToDelete, presses } = useRecords({
    title: t('Activity Types'),
    question: t('Delete type?'),
    list: listTypes,
    // The server answers with the types that remain, so finding the id among them means that it
    // was kept. Deleting 3 gives true if the rows are 1 and 3, and false if only 1 is left.
    // `whyKept` turns that into a message.
    remove: async (id) => (await deleteType(id)).some((type) => type.id === id),
    called: nameOf,
    asks: (name) => `${name}\n${t('It will be kept if still used by an activity.')}`,
    whyKept: (isKept) => (isKept ? { title: t('Activity Types'), text: t('Type is still in use') } : undefined),
    failure: { refused: 'Could not delete' },
    onRemoved: () => toast(t('Deleted'), { type: 'success' }),
  });
  useReloadOnFocus(loaded);

  return (
    <ListPage
      title={t('Activity Types')}
      of={loaded}
      renderCard={(type) => <TypeCard type={type} onPress={presses(type).onPress} onDelete={() => askToDelete(type)} />}
      empty={
        <Empty glyph="ticket" title={t('No types yet')} subtitle={t('Create reasons used to classify activities.')} />
      }
      onAdd={add}
    >
      {editing && <TypeEditor editing={editing} />}
    </ListPage>
  );
}

/**
 * A type without a name still needs something to be told apart by, in its card and in the question
 * before it is deleted: with the id 7 it reads "#7".
 */
const nameOf = ({ id, typename }: OrganizerActivityType) => typename || `#${id}`;

interface TypeCardProps {
  type: OrganizerActivityType;
  onPress: () => void;
  onDelete: () => void;
}

function TypeCard({ type, ...presses }: TypeCardProps) {
  const t = useT();
  // An amount of 0 is left out of the card. The comparison below yields false, which renders
  // nothing; a bare `amount &&` would leave a 0 outside a text element, which React Native does
  // not allow.
  const { category, amount } = type;
  const kind = classOf(category);
  const { color, glyph } = kind;
  return (
    <RecordCard title={nameOf(type)} sign={{ glyph, color }} {...presses}>
      <Pills>
        <Pill title={titleOf(t, kind)} color={color} glyph={glyph} />
        {amount > 0 && (
          <Text variant="caption" weight="semibold" tone="quiet" style={styles.amount}>
            {fmtAmount(amount)}
          </Text>
        )}
      </Pills>
    </RecordCard>
  );
}

const styles = StyleSheet.create({ amount: { alignSelf: 'center' } });
