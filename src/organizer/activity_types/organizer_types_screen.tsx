import { StyleSheet, View } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useReloadOnFocus } from '@/core/state/poll';
import { Empty, fmtAmount, IconButton, LoadedList, Pill, Screen, Text, UI_GLYPHS, useTones } from '@/kit';
import { Pills, RecordCard } from '@/kit/records/cards';
import { useRecords } from '@/kit/records/records';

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
    remove: async (id) => (await deleteType(id)).some((type) => type.id === id),
    called: (type) => `${titleOf(type)}\n${t('It will be kept if still used by an activity.')}`,
    whyKept: (isKept) => (isKept ? { title: t('Activity Types'), text: t('Type is still in use') } : undefined),
    failure: { refused: 'Could not delete' },
    onRemoved: () => toast(t('Deleted'), { type: 'success' }),
  });
  useReloadOnFocus(loaded);

  return (
    <Screen title={t('Activity Types')} onRefresh={loaded.reload} refreshing={loaded.loading} scroll={false}>
      <LoadedList
        of={loaded}
        keyOf={({ id }) => id}
        renderItem={(type) => (
          <TypeCard type={type} onPress={presses(type).onPress} onDelete={() => askToDelete(type)} />
        )}
        empty={
          <Empty glyph="ticket" title={t('No types yet')} subtitle={t('Create reasons used to classify activities.')} />
        }
        withReason
        onAdd={add}
      />
      {editing && <TypeEditor editing={editing} />}
    </Screen>
  );
}

const titleOf = ({ id, typename }: OrganizerActivityType) => typename || `#${id}`;

interface TypeCardProps {
  type: OrganizerActivityType;
  onPress: () => void;
  onDelete: () => void;
}

function TypeCard({ type, onPress, onDelete }: TypeCardProps) {
  const t = useT();
  const { error } = useTones();
  const { category, amount } = type;
  const { name, color, glyph } = classOf(category);
  const title = titleOf(type);
  return (
    <View style={styles.place}>
      <RecordCard
        title={title}
        sign={{ glyph, color }}
        onPress={onPress}
        aside={
          <IconButton
            glyph={UI_GLYPHS.del}
            label={`${t('Delete')}: ${title}`}
            size={18}
            color={error}
            onPress={onDelete}
            style={styles.button}
          />
        }
      >
        <Pills>
          <Pill label={t(name)} color={color} glyph={glyph} />
          {amount > 0 && (
            <Text variant="caption" weight="semibold" tone="quiet" style={styles.amount}>
              {fmtAmount(amount)}
            </Text>
          )}
        </Pills>
      </RecordCard>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { marginHorizontal: 12, marginTop: 10 },
  amount: { alignSelf: 'center' },
  button: { alignSelf: 'center', marginRight: 4 },
});
