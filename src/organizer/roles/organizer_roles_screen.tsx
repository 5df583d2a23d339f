/*
 * Lists the teammates with their category and number of visible colleagues, and opens an editor
 * for the one pressed. A single load feeds both: the cards get the teammates alone, the editor the
 * whole staff. After a save the changed role is put into the loaded list at once, and when the
 * write has ended the list is quietly read again, so that the screen ends up with what the server
 * holds.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { titleOf, useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { Badge, CardButton, Chevron, Empty, ListPage, Panel, Pill, Pills, Text, useTones } from '@/kit';
import { Avatar } from '@/kit/widgets/marks';

import { listEmployees, type OrganizerEmployee } from '../api/employees';
import { classOf } from '../shared/classifications';
import { RoleEditor } from './role_editor';

/** Gives each teammate a category, and the colleagues whose activities he sees. */
export function OrganizerRolesScreen() {
  const t = useT();
  const { toast } = useAppAlert();
  const loaded = useLoad('roles', () => listEmployees({ totals: false }));
  useReloadOnFocus(loaded);
  // The row as it was when pressed; undefined means that no editor is open.
  const [edited, setEdited] = useState<OrganizerEmployee>();
  // Only ids above 0 are teammates, so the main account, which is 0, and negative ids get no card.
  // The result stays undefined until data has come, which keeps "still loading" apart from "no
  // teammates".
  const teammates = loaded.data?.filter(({ id }) => id > 0);

  return (
    <ListPage
      title={t('Team Roles')}
      of={{ ...loaded, data: teammates }}
      header={
        teammates?.length ? (
          <Text variant="caption" tone="quiet" style={styles.intro}>
            {t('Assign each teammate a category and the colleagues whose activities they can see.')}
          </Text>
        ) : undefined
      }
      renderCard={(employee) => <TeammateCard employee={employee} onPress={() => setEdited(employee)} />}
      empty={<Empty glyph="cog2" title={t('No teammates')} subtitle={t('Sub-users will appear here once created.')} />}
    >
      {edited && (
        <RoleEditor
          employee={edited}
          staff={loaded.data ?? []}
          onSaved={(role) => {
            // The role carries only category and colleagues, so the spread leaves the name, the
            // counter and the rest of the row as they were, and the other rows are passed through
            // untouched.
            loaded.change((all) => all.map((one) => (one.id === edited.id ? { ...one, ...role } : one)));
            toast(t('Role updated'), { type: 'success' });
          }}
          onEnded={loaded.reloadQuietly}
          onClose={() => setEdited(undefined)}
        />
      )}
    </ListPage>
  );
}

interface TeammateCardProps {
  employee: OrganizerEmployee;
  onPress: () => void;
}

/**
 * Shows a teammate's category, colleague count and counter of new items; a teammate without a name
 * appears under the id, such as "#5".
 */
function TeammateCard({ employee, onPress }: TeammateCardProps) {
  const { fullname, category, colleagues, totalnew } = employee;
  const t = useT();
  const { fill, quiet } = useTones();
  // Category 0 means that none was given yet: role is then undefined, and the pill falls back to
  // "No role" with a quiet colour. The editor, by contrast, opens such a teammate on category 1.
  const role = category > 0 ? classOf(category) : undefined;
  return (
    <Panel>
      <CardButton onPress={onPress}>
        <View style={styles.line}>
          <Avatar name={fullname} size={44} color={role?.color ?? fill} />
          <View style={styles.texts}>
            <Text numberOfLines={1} weight="bold">
              {fullname || `#${employee.id}`}
            </Text>
            <Pills>
              <Pill
                title={role ? titleOf(t, role) : t('No role')}
                color={role?.color ?? quiet}
                glyph={role?.glyph ?? 'cog2'}
              />
              <Text variant="caption" tone="quiet" style={styles.colleagues}>
                {`${colleagues.length} ${t('colleagues')}`}
              </Text>
            </Pills>
          </View>
          <Badge count={totalnew} color={fill} />
          <Chevron size={13} />
        </View>
      </CardButton>
    </Panel>
  );
}

const styles = StyleSheet.create({
  intro: { paddingHorizontal: 16, paddingTop: 12, paddingBottom: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, minWidth: 0, gap: 6 },
  colleagues: { alignSelf: 'center' },
});
