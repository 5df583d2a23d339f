import { useT } from '@/core/i18n';
import { useAuth } from '@/core/session/session';
import { useWrite } from '@/core/state/write';

import { Button, type ButtonProps } from '../buttons/button';

interface LogoutButtonProps extends Pick<ButtonProps, 'variant' | 'icon'> {
  /** What the user would leave behind. Without it nothing is asked. */
  left?: string;
}

/** The screen stays until the server has been told, which takes a while on a bad network. */
export function LogoutButton({ left, ...look }: LogoutButtonProps) {
  const t = useT();
  const { logout } = useAuth();
  const { write, busy } = useWrite();
  const title = t('Logout');
  const ask = left ? { title, text: left, accept: title, danger: true } : undefined;
  return (
    <Button {...look} title={title} loading={busy} onPress={() => write(() => logout().catch(() => {}), { ask })} />
  );
}
