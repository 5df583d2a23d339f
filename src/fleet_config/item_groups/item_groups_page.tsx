import { useDeferredValue, useState, type ReactElement, type ReactNode } from 'react';

import { useT } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import { Empty, IconButton, LoadedList, PickerSheet, Screen, TextDialog, useTones, type Editing } from '@/kit';
import { GroupButtons, GroupHeading, keyOfLine, linesOf } from '@/kit/lists/groups';
import { FavoriteButton, type FavoriteEntry } from '@/kit/menu/favourites';

import { ItemActions, ItemRow } from './item_row';
import { useItemGroups, type GroupedItem, type ItemCalls } from './use_item_groups';

interface ItemGroupsPageProps<Item extends GroupedItem> {
  title: string;
  favourite: FavoriteEntry;
  /** Of a group. */
  glyph: Glyph;
  /** What the page says when there is nothing. */
  none: string;
  calls: ItemCalls<Item>;
  renderItem: (item: Item) => ReactElement;
  /** Shown over the page while an item is edited; without a row it makes a new one. */
  renderEditor: (editing: Editing<Item>) => ReactNode;
  /** In place of the editor for a new item. */
  onAdd?: () => void;
}

/** The page of the account's geozones or waypoints: groups that fold, what can be done with them and with their items. */
export function ItemGroupsPage<Item extends GroupedItem>(props: ItemGroupsPageProps<Item>) {
  const { title, favourite, glyph, none, calls, renderItem, renderEditor, onAdd } = props;
  const t = useT();
  const { tint } = useTones();
  const all = useItemGroups(calls);
  /** Whose actions are shown: after a long press, or a press on the row's button. */
  const [chosen, setChosen] = useState<Item>();
  const [moving, setMoving] = useState<Item>();
  const { loaded, groups, closed, editing, naming } = all;
  // The heading turns at once; dozens of rows that come into sight do not hold it up.
  const folded = useDeferredValue(closed);

  return (
    <Screen
      title={title}
      align="start"
      // Below the title, which has little room beside three buttons.
      subtitle={loaded.data ? String(groups.reduce((sum, { items }) => sum + items.length, 0)) : '—'}
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
      actions={
        <>
          <FavoriteButton fav={favourite} />
          <IconButton
            glyph="archivebooksdocumentationdocumentsfilesfolder"
            label="New group"
            color={tint}
            onPress={() => all.editGroup()}
          />
        </>
      }
      scroll={false}
    >
      <LoadedList
        of={{ ...loaded, data: loaded.data && linesOf(groups, folded) }}
        keyOf={keyOfLine}
        renderItem={({ group, item }) =>
          item ? (
            <ItemRow item={item} onPress={all.edit} onActions={setChosen} draw={renderItem} />
          ) : (
            <GroupHeading
              group={group}
              glyph={glyph}
              closed={closed.has(group.id)}
              onPress={() => all.toggle(group.id)}
            >
              <GroupButtons
                name={group.name}
                isFull={group.items.length > 0}
                onRename={() => all.editGroup(group)}
                onDelete={() => all.deleteGroup(group)}
              />
            </GroupHeading>
          )
        }
        empty={<Empty glyph={glyph} title={none} />}
        withReason
        onAdd={onAdd ?? (() => all.edit())}
      />
      <ItemActions
        item={chosen}
        onClose={() => setChosen(undefined)}
        onEdit={all.edit}
        onMove={setMoving}
        onDelete={all.askToDelete}
      />
      <PickerSheet
        visible={moving !== undefined}
        title={t('Move to...')}
        options={groups.map(({ id, name, items }) => ({ value: id, name: `${name} (${items.length})` }))}
        value={moving?.groupId}
        onSelect={(groupId) => moving && groupId !== moving.groupId && all.move(moving, groupId)}
        onClose={() => setMoving(undefined)}
        searchable={groups.length > 8}
      />
      {naming && (
        <TextDialog
          title={t(naming.group ? 'Rename group' : 'New group')}
          initial={naming.group?.name}
          placeholder={t('Group name')}
          accept={t(naming.group ? 'Rename' : 'Create')}
          busy={naming.busy}
          onAccept={naming.onAccept}
          onClose={naming.onClose}
        />
      )}
      {editing && renderEditor(editing)}
    </Screen>
  );
}
