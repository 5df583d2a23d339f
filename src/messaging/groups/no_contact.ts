import { useT } from '@/core/i18n';

import { useConnection } from '../chat/use_connection';

/** What a list of contacts says where it has none: the server may not have told them yet. */
export function useNoContact() {
  const t = useT();
  const connection = useConnection();
  if (connection === 'lost') return t('Cannot contact server.');
  return t(connection === 'ready' ? 'No contact available.' : 'Loading...');
}
