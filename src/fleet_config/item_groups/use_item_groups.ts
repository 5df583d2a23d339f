/*
 * Loads the places of one kind in their groups and gives the page everything to change them. Each
 * write goes through useWrite, and the calls passed in decide whether it concerns geozones or
 * waypoints. After a write the list is reloaded and the live map refreshed; deletions and edits
 * are also put into the loaded list at once. Folding, the open editor and the group name dialog
 * are kept here as state.
 */
import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT, type TextKey } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import type { Known } from '@/core/state/effects';
import { groupNamer } from '@/core/state/group_names';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { useVehicles } from '@/fleet/shared/vehicle_provider';
import { toggled, type Group } from '@/kit/lists/groups';
import { nameOf, type Editing } from '@/kit';
import { listedBy } from '@/kit/records/records';

import { agreeToLose } from './needed_places';

/** What geozones and waypoints have in common: places with a name, each in one group. */
export interface GroupedItem {
  id: number;
  name: string;
  groupId?: number;
}

/** How one kind of them is read and changed. */
export interface ItemCalls<Item> {
  list: () => Promise<Group<Item>[]>;
  remove: (id: number, known: Known) => Promise<unknown>;
  /** What security rules call this kind of place: 1 geozones, 2 waypoints. */
  ruleType: 1 | 2;
  move: (id: number, groupId: number) => Promise<unknown>;
  createGroup: (name: string) => Promise<unknown>;
  renameGroup: (id: number, oldName: string, name: string) => Promise<unknown>;
  removeGroup: (id: number) => Promise<unknown>;
  /** What the live map calls its own list of them, which is kept for hours. */
  refresh: 'refreshGeozones' | 'refreshWaypoints';
  nameTaken: TextKey;
  groupFull: TextKey;
}

const ALL_OPEN: ReadonlySet<number> = new Set();

/** An account's geozones or waypoints in their groups, and how these are changed. */
export function useItemGroups<Item extends GroupedItem>(calls: ItemCalls<Item>) {
  const t = useT();
  // Picks the one refresh function of this kind; the same name is also passed to useLoad for the
  // list.
  const { [calls.refresh]: refreshMap } = useVehicles(calls.refresh);
  const loaded = useLoad(calls.refresh, calls.list);
  const { write, running } = useWrite({ parallel: true });
  const [closed, setClosed] = useState(ALL_OPEN);
  // Undefined means no editor; an object without an item means the editor for a new one.
  const [opened, setOpened] = useState<{ item?: Item; listed?: readonly Item[] }>();
  /** The group whose name is being typed; a new one has none yet. */
  const [naming, setNaming] = useState<{ group?: Group<Item>; storeName: ReturnType<typeof groupNamer> }>();
  // A zone may have been drawn on another screen.
  useReloadOnFocus(loaded);

  const groups = loaded.data ?? [];
  const itemsOf = (all: readonly Group<Item>[]) => all.flatMap(({ items }) => items);
  const reread = async () => itemsOf(await calls.list());
  // Changes the loaded list in place of a request, running over every group since the caller need
  // not know which one holds the item.
  const changeItems = (next: (items: readonly Item[]) => Item[]) =>
    loaded.change((all) => all.map((group) => ({ ...group, items: next(group.items) })));
  // With groups 1 and 2 both folded, everything unfolds; with only group 1 folded, it stays
  // folded.
  const sent = () => {
    loaded.reload();
    void refreshMap();
    // What was changed must be in sight; with some groups open, the user's choice stays.
    setClosed((last) => (groups.every(({ id }) => last.has(id)) ? ALL_OPEN : last));
  };

  const askToDelete = (item: Item) =>
    write(
      async (agree) => {
        // Runs after the plain question and before anything is removed. What it returns must be
        // handed to calls.remove, and a failure here means that no removal is sent.
        const known = await agreeToLose(item, calls.ruleType, agree, t);
        await removeRecord(
          () => calls.remove(item.id, known),
          async () => (await reread()).some(({ id }) => id === item.id),
        );
      },
      {
        ask: { title: t('Delete'), text: nameOf(item), accept: t('Delete'), danger: true },
        key: `item ${item.id}`,
        refused: 'Delete failed',
        ended: sent,
        // The row disappears without waiting for the reload. The editor closes only if it shows
        // this very item, as another may have been opened meanwhile.
        done() {
          changeItems((items) => items.filter(({ id }) => id !== item.id));
          setOpened((last) => (last?.item?.id === item.id ? undefined : last));
        },
      },
    );

  const item = opened?.item;
  const editing: Editing<Item> | undefined = opened && {
    row: item,
    reread,
    listed: opened.listed,
    screenTitle: t('Error'),
    called: nameOf,
    onSent: sent,
    // Merges only the changes into the matching item; its other fields stay as they are in the
    // list.
    onStored: (changes) =>
      changeItems((items) => items.map((other) => (other.id === item?.id ? { ...other, ...changes } : other))),
    onDelete: item && (() => askToDelete(item)),
    onClose: () => setOpened(undefined),
  };

  const nameGroup = (name: string) => {
    if (!naming) return;
    const { group, storeName } = naming;
    // The fixed key lets the dialog show that it is busy. Only a new group gets the MAY_EXIST
    // text: if the answer is lost, it may have been created, while a rename makes nothing new.
    write(() => storeName(name, group), {
      key: 'name',
      refused: 'Operation failed',
      reasons: { EXISTS: calls.nameTaken },
      unreachable: group ? undefined : MAY_EXIST,
      ended: sent,
      // Only success closes the dialog, so after a refusal the typed name can be corrected.
      done: () => setNaming(undefined),
    });
  };

  return {
    loaded,
    groups,
    closed,
    toggle: (id: number) => setClosed((last) => toggled(last, id)),
    naming: naming && {
      group: naming.group,
      busy: running.includes('name'),
      onAccept: nameGroup,
      onClose: () => setNaming(undefined),
    },
    /** A new group when none is given. */
    editGroup: (group?: Group<Item>) =>
      setNaming({
        group,
        storeName: groupNamer({ list: calls.list, create: calls.createGroup, rename: calls.renameGroup }, groups),
      }),
    editing,
    edit: (edited?: Item) => setOpened({ item: edited, listed: listedBy(loaded) && itemsOf(groups) }),
    askToDelete,
    // Shares its key with the deletion of the same item. The list is not changed here, so the item
    // appears in its new group after the reload.
    move: (moved: Item, groupId: number) =>
      write(() => calls.move(moved.id, groupId), { key: `item ${moved.id}`, refused: 'Move failed', ended: sent }),
    deleteGroup(group: Group<Item>) {
      // A group that is known to hold items is refused without a request. NOT_EMPTY below covers
      // one that the server finds filled although the loaded list shows it empty.
      if (group.items.length) return Alert.alert(t('Not possible'), t(calls.groupFull));
      write(
        () =>
          removeRecord(
            () => calls.removeGroup(group.id),
            async () => (await calls.list()).some(({ id }) => id === group.id),
          ),
        {
          ask: { title: t('Delete group'), text: nameOf(group), accept: t('Delete'), danger: true },
          key: `group ${group.id}`,
          refused: 'Failed',
          reasons: { NOT_EMPTY: 'The group is not empty' },
          ended: sent,
        },
      );
    },
  };
}
