import { useT } from '@/core/i18n';
import { useSearch } from '@/core/state/search';
import { Empty, ListRow, LoadedList, Pill, Screen, SearchField, TONES, useRecords } from '@/kit';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';
import { Avatar } from '@/kit/widgets/marks';

import { deleteSubUser, listAllSubUsers, listSubUsers, type SubUser } from '../api/sub_users';
import { LEVELS, SubUserEditor } from './sub_user_editor';

export function SubUsersScreen() {
  const t = useT();
  const search = useSearch();
  const { loaded, editing, add, presses } = useRecords({
    key: search.wanted,
    title: t('Error'),
    question: t('Delete sub-user'),
    list: () => listSubUsers(search.wanted),
    reread: (id) => rereadSubUsers(search.wanted, id),
    remove: deleteSubUser,
    called: ({ fullname, user }) => `${fullname} (${user})`,
    failure: { refused: 'Could not delete sub-user.' },
  });

  return (
    <Screen
      title={t('Sub-users')}
      align="start"
      count={loaded.data?.length}
      actions={<FavoriteButton fav={makeFav('SubUsers')} />}
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
      scroll={false}
    >
      <SearchField {...search.field} placeholder={t('Search...')} />
      <LoadedList
        of={loaded}
        keyOf={({ id }) => id}
        renderItem={(subUser) => <SubUserRow subUser={subUser} {...presses(subUser)} />}
        empty={<Empty searched={search.wanted} glyph="eye3" title={t('No sub-users.')} />}
        withReason
        onAdd={add}
      />
      {editing && <SubUserEditor editing={editing} />}
    </Screen>
  );
}

/** Renamed meanwhile, a sub-user is found only without the search; in a large account it finds him sooner. */
async function rereadSubUsers(search: string, id?: number) {
  const found = id && search ? await listSubUsers(search) : [];
  return found.some((subUser) => subUser.id === id) ? found : listAllSubUsers();
}

interface SubUserRowProps {
  subUser: SubUser;
  onPress: () => void;
  onLongPress: () => void;
}

function SubUserRow({ subUser: { user, fullname, level, email, active }, ...presses }: SubUserRowProps) {
  const t = useT();
  const rights = LEVELS.find(({ value }) => value === level);
  return (
    <ListRow
      left={<Avatar name={fullname || user} color={active ? undefined : TONES.gray} />}
      title={fullname || user}
      subtitle={[user, rights ? t(rights.label) : `L${level}`, email].filter(Boolean).join(' • ')}
      right={active ? undefined : <Pill title={t('Inactive')} color={TONES.gray} />}
      {...presses}
    />
  );
}
