import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { Badge, Empty, ListRow, LoadedList, Pill, Screen, Text, useTones } from '@/kit';
import { Avatar } from '@/kit/widgets/marks';

import { listEmployees, type OrganizerEmployee } from '../api/employees';
import { classOf } from '../shared/classifications';
import { RoleEditor } from './role_editor';

/** Gives each teammate a category, and the colleagues whose activities he sees. */
export function OrganizerRolesScreen() {
  const t = useT();
  const loaded = useLoad('roles', () => listEmployees({ totals: false }));
  useReloadOnFocus(loaded);
  const [edited, setEdited] = useState<OrganizerEmployee>();
  const staff = loaded.data ?? [];
  const teammates = staff.filter(({ id }) => id > 0);

  return (
    <Screen title={t('Team Roles')} onRefresh={loaded.reload} refreshing={loaded.loading} scroll={false}>
      <LoadedList
        of={loaded}
        rows={teammates}
        keyOf={({ id }) => id}
        header={
          teammates.length ? (
            <Text variant="caption" tone="quiet" style={styles.intro}>
              {t('Assign each teammate a category and the colleagues whose activities they can see.')}
            </Text>
          ) : undefined
        }
        renderItem={(employee) => <TeammateRow employee={employee} onPress={() => setEdited(employee)} />}
        empty={
          <Empty glyph="cog2" title={t('No teammates')} subtitle={t('Sub-users will appear here once created.')} />
        }
        withReason
      />
      {edited && (
        <RoleEditor
          employee={edited}
          staff={staff}
          onSaved={(role) => {
            loaded.change((all) => all.map((one) => (one.id === edited.id ? { ...one, ...role } : one)));
            loaded.reloadQuietly();
          }}
          onClose={() => setEdited(undefined)}
        />
      )}
    </Screen>
  );
}

interface TeammateRowProps {
  employee: OrganizerEmployee;
  onPress: () => void;
}

function TeammateRow({ employee, onPress }: TeammateRowProps) {
  const { fullname, category, colleagues, totalnew } = employee;
  const t = useT();
  const { fill, quiet } = useTones();
  const role = category > 0 ? classOf(category) : undefined;
  return (
    <ListRow
      left={<Avatar name={fullname} size={44} color={role?.color ?? fill} />}
      title={fullname || `#${employee.id}`}
      subtitle={`${colleagues.length} ${t('colleagues')}`}
      right={
        <View style={styles.marks}>
          <Pill label={t(role?.name ?? 'No role')} color={role?.color ?? quiet} glyph={role?.glyph ?? 'cog2'} />
          <Badge count={totalnew} color={fill} />
        </View>
      }
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({
  intro: { paddingHorizontal: 16, paddingVertical: 12 },
  marks: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
