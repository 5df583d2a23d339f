/*
 * Lists the driver groups and lets the user create, rename and delete them. The state sits in
 * useGroups: while naming is set the dialog is on screen, with a group for a rename and without
 * one for a new group. A write that succeeds changes the loaded rows at once, and the list is also
 * read anew when a write ends.
 */
import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { groupNamer } from '@/core/state/group_names';
import { useLoad } from '@/core/state/load';
import { removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Empty, ListRow, LoadedList, Screen, TextDialog, TONES, UI_GLYPHS } from '@/kit';
import { SwipeRow } from '@/kit/lists/swipe_row';
import { compareNames } from '@/kit/values/order';

import {
  createDriverGroup,
  deleteDriverGroup,
  listDriverGroups,
  renameDriverGroup,
  type DriverGroup,
} from '../../api/drivers';
import { driverCount } from './driver_count';

const CALLS = { list: listDriverGroups, create: createDriverGroup, rename: renameDriverGroup };
/**
 * Serves the check before the request and the server's refusal alike. It is passed below as {
 * NOT_EMPTY }, so the constant's name is also the reason's key and cannot be changed freely.
 */
const NOT_EMPTY = 'This group still contains drivers.';

export function DriverGroupsScreen() {
  const t = useT();
  const { groups, naming, edit, busy, store, remove, close } = useGroups();
  return (
    <Screen
      title={t('Driver groups')}
      count={groups.data?.length}
      onRefresh={groups.reload}
      refreshing={groups.loading}
      scroll={false}
    >
      <LoadedList
        of={groups}
        keyOf={({ id }) => id}
        renderItem={(group) => (
          <SwipeRow
            name={group.name}
            onPress={() => edit(group)}
            actions={[
              { label: 'Rename', glyph: UI_GLYPHS.edit, onPress: () => edit(group) },
              { label: 'Delete', glyph: UI_GLYPHS.del, color: TONES.red, onPress: () => remove(group) },
            ]}
          >
            <ListRow glyph="users1" title={group.name} subtitle={driverCount(group.total, t)} />
          </SwipeRow>
        )}
        empty={<Empty glyph="users1" title={t('No driver groups.')} />}
        withReason
        onAdd={() => edit()}
      />
      {naming && (
        <TextDialog
          title={t(naming.group ? 'Rename group' : 'New group')}
          placeholder={t('Group name')}
          initial={naming.group?.name}
          busy={busy}
          onAccept={store}
          onClose={close}
        />
      )}
    </Screen>
  );
}

function useGroups() {
  const t = useT();
  const groups = useLoad('driver groups', async () => sorted(await listDriverGroups()));
  /** The group whose name is being typed; a new one has none yet. */
  const [naming, setNaming] = useState<{ group?: DriverGroup; storeName: ReturnType<typeof groupNamer> }>();
  // One storeName is made for each opening of the dialog and kept with it, so a second try with a
  // corrected name goes through the same one.
  const edit = (group?: DriverGroup) => setNaming({ group, storeName: groupNamer(CALLS, groups.data ?? []) });
  const close = () => setNaming(undefined);
  const { write, busy } = useWrite();

  const store = (typed: string) => {
    if (!naming) return;
    const { group, storeName } = naming;
    write(() => storeName(typed, group), {
      refused: 'Server refused the request.',
      reasons: { EXISTS: 'A group with that name already exists.' },
      unreachable: group ? undefined : MAY_EXIST,
      ended: groups.reload,
      // For a new group no row has a matching id, so the rows stay as they are and the group
      // appears with the reload. A renamed one moves to its new place at once.
      done() {
        groups.change((rows) => sorted(rows.map((row) => (row.id === group?.id ? { ...row, name: typed } : row))));
        close();
      },
    });
  };

  const remove = ({ id, name, total }: DriverGroup) => {
    // The total is only as fresh as the list. A group listed with 0 that has got 2 drivers since
    // passes here, is refused by the server, and shows its new count after the quiet reload.
    if (total > 0) return Alert.alert(t('Cannot delete'), t(NOT_EMPTY));
    write(
      () =>
        removeRecord(
          () => deleteDriverGroup(id),
          async () => (await listDriverGroups()).some((group) => group.id === id),
        ),
      {
        ask: { title: t('Delete group'), text: name, accept: t('Delete'), danger: true },
        title: t('Cannot delete'),
        refused: 'Could not delete group.',
        reasons: { NOT_EMPTY },
        ended: groups.reloadQuietly,
        done: () => groups.change((rows) => rows.filter((row) => row.id !== id)),
      },
    );
  };
  return { groups, naming, edit, busy, store, remove, close };
}

/**
 * Sorts the given array in place, so it must be handed one that nobody else relies on, such as the
 * result of map.
 */
const sorted = (groups: DriverGroup[]) => groups.sort((one, other) => compareNames(one.name, other.name));
