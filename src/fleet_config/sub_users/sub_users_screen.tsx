import { useT, type Translate } from '@/core/i18n';
import { splitList } from '@/core/server/form_calls';
import { usePages } from '@/core/state/pages';
import { useSearch } from '@/core/state/search';
import { formatDate, readDate, today } from '@/core/time/days';
import type { VehicleGroup } from '@/fleet/api/vehicles';
import { useVehicles } from '@/fleet/shared/vehicle_provider';
import { atLeast, Empty, ListRow, LoadedList, Pill, Screen, SearchField, TONES, useRecordsIn } from '@/kit';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';
import { Avatar } from '@/kit/widgets/marks';

import { deleteSubUser, listSubUsers, pageOfSubUsers, SUB_USER_PAGES, type SubUser } from '../api/sub_users';
import { LEVELS, SubUserEditor } from './sub_user_editor';

export function SubUsersScreen() {
  const t = useT();
  const { groups } = useVehicles('groups');
  const search = useSearch();
  const subUsers = usePages(search.wanted, (asked) => pageOfSubUsers(search.wanted, asked), SUB_USER_PAGES);
  const { editing, add, presses } = useRecordsIn(subUsers, {
    title: t('Error'),
    question: t('Delete sub-user'),
    reread: (id) => rereadSubUsers(search.wanted, id),
    remove: deleteSubUser,
    called: ({ fullname, user }) => `${fullname} (${user})`,
    failure: { refused: 'Could not delete sub-user.' },
  });

  return (
    <Screen
      title={t('Sub-users')}
      align="start"
      count={subUsers.data && atLeast(subUsers.data.length, subUsers.hasMore)}
      actions={<FavoriteButton fav={makeFav('SubUsers')} />}
      onRefresh={subUsers.reload}
      refreshing={subUsers.loading}
      scroll={false}
    >
      <SearchField {...search.field} placeholder={t('Search...')} />
      <LoadedList
        of={subUsers}
        keyOf={({ id }) => id}
        renderItem={(subUser) => (
          <SubUserRow subUser={subUser} sees={groupsOf(subUser, groups, t)} {...presses(subUser)} />
        )}
        empty={<Empty searched={search.wanted} glyph="eye3" title={t('No sub-users.')} />}
        withReason
        onAdd={add}
      />
      {editing && <SubUserEditor editing={editing} sees={groupsOf(editing.row, groups, t)} />}
    </Screen>
  );
}

/** Renamed meanwhile, a sub-user is found only without the search; in a large account it finds him sooner. */
async function rereadSubUsers(search: string, id?: number) {
  const found = id && search ? await listSubUsers(search) : [];
  return found.some((subUser) => subUser.id === id) ? found : listSubUsers();
}

/** Names the vehicle groups that a sub-user sees. Without any he sees every vehicle. */
function groupsOf(subUser: SubUser | undefined, groups: readonly VehicleGroup[], t: Translate) {
  const ids = splitList(subUser?.kept.vgroups);
  const names = ids.map((id) => groups.find(({ i }) => String(i) === id)?.n || `#${id}`);
  return names.join(', ') || t('Whole fleet');
}

/** A login lasts to the end of its last day. */
function hasEnded({ is_expire, expire }: SubUser) {
  const last = is_expire && readDate(expire);
  return last ? formatDate(last) < today() : false;
}

interface SubUserRowProps {
  subUser: SubUser;
  sees: string;
  onPress: () => void;
  onLongPress: () => void;
}

function SubUserRow({ subUser, sees, ...presses }: SubUserRowProps) {
  const t = useT();
  const { user, fullname, level, email, active } = subUser;
  const lack = active ? hasEnded(subUser) && 'Expired' : 'Inactive';
  const rights = LEVELS.find(({ value }) => value === level);
  return (
    <ListRow
      left={<Avatar name={fullname || user} color={lack ? TONES.gray : undefined} />}
      title={fullname || user}
      subtitle={[user, rights ? t(rights.label) : `L${level}`, sees, email].filter(Boolean).join(' • ')}
      right={lack ? <Pill title={t(lack)} color={TONES.gray} /> : undefined}
      {...presses}
    />
  );
}
