import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import { agreeToEffects } from '@/core/state/effects';
import { removeRecord } from '@/core/state/record_writes';
import { Icon } from '@/core/theme/icon';
import { Empty, List, ListRow, useTones } from '@/kit';
import { GroupButtons } from '@/kit/lists/groups';

import { deleteGroup, loadVehicleTree, type VehicleSettingsGroup } from '../api/vehicle_settings';
import { HISTORY_COLORS } from '../kit';
import { holdersOf } from './holders';
import type { FleetGroups } from './use_fleet_groups';

const isLeft = async (id: number) => (await loadVehicleTree()).some(({ oid }) => oid === id);

interface GroupListProps {
  fleet: FleetGroups;
  onName: (group?: VehicleSettingsGroup) => void;
}

export function GroupList({ fleet, onName }: GroupListProps) {
  const t = useT();
  const remove = ({ oid, text, t: vehicles }: VehicleSettingsGroup) => {
    if (vehicles) return Alert.alert(t('Delete'), t('Move its vehicles to another group first.'));
    const ask = { title: t('Delete'), text, accept: t('Delete'), danger: true };
    fleet.change(
      `delete ${oid}`,
      async (agree) => {
        const advice = fill(
          t('These would lose this group. If only its name must change, “{0}” does no harm.'),
          t('Rename'),
        );
        const question = { ...ask, text: `${text}\n\n${advice}` };
        const known = await agreeToEffects(agree, question, await holdersOf(oid, t));
        await removeRecord(
          () => deleteGroup(oid, known),
          () => isLeft(oid),
        );
      },
      {
        ask,
        refused: 'Could not delete',
      },
    );
  };
  return (
    <List
      data={fleet.groups ?? []}
      keyOf={({ oid }) => oid}
      renderItem={(group) => <GroupRow group={group} onRename={() => onName(group)} onDelete={() => remove(group)} />}
      onRefresh={fleet.reload}
      refreshing={fleet.loading}
      empty={
        <Empty
          glyph="vehicle_group"
          accent={HISTORY_COLORS.settings}
          subtitle={t('Create a first group to organise your fleet.')}
          action={t('New group')}
          onAction={() => onName()}
        />
      }
    />
  );
}

interface GroupRowProps {
  group: VehicleSettingsGroup;
  onRename: () => void;
  onDelete: () => void;
}

function GroupRow({ group: { text, t: vehicles }, onRename, onDelete }: GroupRowProps) {
  const t = useT();
  const { tint } = useTones(HISTORY_COLORS.settings);
  return (
    <ListRow
      title={text}
      subtitle={`${vehicles} ${t(vehicles > 1 ? 'vehicles' : 'vehicle')}`}
      left={
        <View style={[styles.square, { backgroundColor: `${tint}1f` }]}>
          <Icon glyph="vehicle_group" size={18} color={tint} />
        </View>
      }
      right={
        <View style={styles.actions}>
          <GroupButtons name={text} isFull={vehicles > 0} onRename={onRename} onDelete={onDelete} />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  square: { width: 40, height: 40, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  actions: { marginRight: -8 },
});
