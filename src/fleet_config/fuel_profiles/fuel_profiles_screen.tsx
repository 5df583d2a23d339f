/*
 * Shows the fuel profiles in groups that fold, narrows them by a search, and opens one in a form.
 * The searched text decides what is loaded; linesOf then flattens the groups and the closed ids
 * into the lines of the list. The opened profile is state of its own, so a reload does not close
 * the form. Stored and deleted profiles are patched into the loaded groups.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { removeRecord } from '@/core/state/record_writes';
import { useSearch } from '@/core/state/search';
import { useWrite } from '@/core/state/write';
import { Empty, ListRow, LoadedList, Screen, SearchField } from '@/kit';
import { GroupHeading, linesOf, toggled, type Group } from '@/kit/lists/groups';
import { DELETE, SwipeRow } from '@/kit/lists/swipe_row';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';

import { deleteFuelProfile, findFuelProfile, listFuelProfileGroups, type FuelProfile } from '../api/fuel_profiles';
import { capacityText } from './profile_draft';
import { ProfileForm } from './profile_form';

type ProfileGroup = Group<FuelProfile>;

const listGroups = async (search: string): Promise<ProfileGroup[]> =>
  (await listFuelProfileGroups(search)).map(({ oid, text, children }) => ({ id: oid, name: text, items: children }));

/** The tank models that the account's fuel sensors are read by. */
export function FuelProfilesScreen() {
  const t = useT();
  const { wanted, field } = useSearch();
  // With each answer a group opens if all are closed.
  const loaded = useLoad(wanted, () => listGroups(wanted), { once: true });
  const groups = loaded.data ?? NONE;
  const { closed, toggle } = useFolding(groups);
  const [opened, setOpened] = useState<FuelProfile>();
  // Deletions of several profiles may run side by side; the key made from the oid tells them
  // apart.
  const { write } = useWrite({ parallel: true });

  // Runs next on the items of each group and keeps the groups themselves, even one that is left
  // empty.
  const change = (next: (items: readonly FuelProfile[]) => FuelProfile[]) =>
    loaded.change((all) => all.map((group) => ({ ...group, items: next(group.items) })));
  // Closes the form only if it still shows this profile. A deletion that is answered late must not
  // shut another one opened meanwhile.
  const close = (oid: number) => setOpened((last) => (last?.oid === oid ? undefined : last));
  const askToDelete = (profile: FuelProfile) =>
    write(
      () =>
        removeRecord(
          () => deleteFuelProfile(profile.oid),
          () => findFuelProfile(profile.oid),
        ),
      {
        ask: {
          title: t('Delete fuel profile'),
          text: `${profile.name} (${capacityText(profile)})`,
          accept: t('Delete'),
          danger: true,
        },
        key: String(profile.oid),
        about: profile.name,
        refused: 'Could not delete fuel profile.',
        ended: loaded.reloadQuietly,
        done: () => {
          change((items) => items.filter(({ oid }) => oid !== profile.oid));
          close(profile.oid);
        },
      },
    );
  const stored = (profile: FuelProfile) =>
    change((items) => items.map((other) => (other.oid === profile.oid ? profile : other)));

  const renderProfile = (profile: FuelProfile) => (
    <SwipeRow
      name={profile.name}
      onPress={() => setOpened(profile)}
      actions={[{ ...DELETE, onPress: () => askToDelete(profile) }]}
    >
      <ListRow title={profile.name} subtitle={capacityText(profile)} />
    </SwipeRow>
  );

  // The count stays undefined until data is there, and includes profiles in closed groups. Line
  // keys join group and profile, such as "3:13", so they cannot clash with a heading's plain id.
  return (
    <Screen
      title={t('Fuel profiles')}
      align="start"
      count={loaded.data && groups.reduce((sum, { items }) => sum + items.length, 0)}
      actions={<FavoriteButton fav={makeFav('FuelProfiles')} />}
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
      scroll={false}
    >
      <SearchField {...field} placeholder={t('Search by model...')} />
      <LoadedList
        of={{ ...loaded, data: loaded.data && linesOf(groups, closed) }}
        keyOf={({ group, item }) => (item ? `${group.id}:${item.oid}` : group.id)}
        renderItem={({ group, item }) =>
          item ? (
            renderProfile(item)
          ) : (
            <GroupHeading
              group={group}
              glyph="fuelpump"
              closed={closed.has(group.id)}
              onPress={() => toggle(group.id)}
            />
          )
        }
        empty={<Empty glyph="fuelpump" title={t('No fuel profiles.')} />}
        withReason
      />
      {opened && (
        <ProfileForm
          profile={opened}
          onStored={stored}
          onEnded={loaded.reloadQuietly}
          onDelete={() => askToDelete(opened)}
          onClose={() => close(opened.oid)}
        />
      )}
    </Screen>
  );
}

/**
 * One shared array, because useFolding compares by identity. A fresh empty array at each render
 * would look like a new answer every time and set state without end.
 */
const NONE: readonly ProfileGroup[] = [];

/** Groups are closed until they are opened. When all of an answer's would be, such as a search's, its first opens. */
function useFolding(groups: readonly ProfileGroup[]) {
  const [{ seen, open }, setState] = useState<{ seen: typeof groups; open: ReadonlySet<number> }>({
    seen: NONE,
    open: new Set(),
  });
  // State is set during rendering, so React renders again before anything is shown. It ends there,
  // as seen then equals groups.
  if (groups !== seen) {
    // With 5 open and an answer of groups 2 and 7, group 2 opens and 5 is remembered for when it
    // returns. An empty answer has no first group and changes nothing.
    const first = groups.some(({ id }) => open.has(id)) ? undefined : groups[0];
    setState({ seen: groups, open: first ? toggled(open, first.id) : open });
  }
  return {
    closed: new Set(groups.map(({ id }) => id).filter((id) => !open.has(id))),
    // Leaves seen alone, so the user can close the last open group without the rule above opening
    // one again.
    toggle: (id: number) => setState((last) => ({ ...last, open: toggled(last.open, id) })),
  };
}
