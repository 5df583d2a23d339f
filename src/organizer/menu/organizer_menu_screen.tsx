import { useT } from '@/core/i18n';
import { useAuth } from '@/core/session/session';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { MenuScreen } from '@/kit/menu/menu_screen';

import { getAccess } from '../api/access';
import { EVERYBODY, listEmployees, type OrganizerEmployee } from '../api/employees';
import { entriesFor } from './entries';
import { UnreadCard } from './unread_card';

/** The organizer's home: what is new, and where its work is done. */
export function OrganizerMenuScreen() {
  const t = useT();
  const { user } = useAuth();
  const subUser = Math.max(0, user?.subid ?? 0);
  const unread = useLoad('unread', async () => countUnread(await listEmployees()));
  const access = useLoad('access', getAccess);
  useReloadOnFocus(unread);
  useReloadOnFocus(access);
  // Until the server has said so, the account's main user counts as one.
  const isAdmin = access.data?.isAdmin ?? (!access.failed && !subUser);

  return (
    <MenuScreen
      title="Organizer"
      subtitle={t('Collaborative activity & follow-up hub')}
      favourite="OrganizerMenu"
      sections={[{ items: entriesFor(subUser, isAdmin) }]}
      top={<UnreadCard count={unread.data} failed={unread.failed} />}
      onRefresh={() => {
        unread.reload();
        access.reload();
      }}
      refreshing={unread.loading || access.loading}
    />
  );
}

/** The server's own total, where it sends one. */
function countUnread(employees: readonly OrganizerEmployee[]) {
  const total = employees.find(({ id }) => id === EVERYBODY);
  return total?.totalnew ?? employees.reduce((sum, { totalnew = 0 }) => sum + totalnew, 0);
}
