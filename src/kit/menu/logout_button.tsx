import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useAuth } from '@/core/session/session';

import { Button } from '..';

/** The screen stays until the server has been told, which takes a while on a bad network. */
export function LogoutButton({ variant }: { variant: 'danger' | 'secondary' }) {
  const t = useT();
  const { logout } = useAuth();
  const [leaving, setLeaving] = useState(false);
  const leave = () => {
    setLeaving(true);
    logout()
      .catch(() => {})
      .finally(() => setLeaving(false));
  };
  return <Button title={t('Logout')} variant={variant} loading={leaving} onPress={leave} />;
}
