import { useEffect, useRef, useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';

import { adminSocket } from '../socket/admin_socket';

const MOST_ECHOES = 20;
const BUSY_FOR = 1200;

interface Options {
  /** The user is asked this first; an empty text asks in general words. */
  danger?: string;
  /** After it went out. */
  sent?: () => void;
}

/** `name` is the action's, as its button shows it. */
export type Act = (name: string, action: () => void, options?: Options) => void;

export type Actions = Pick<ReturnType<typeof useActions>, 'act' | 'busy'>;

/**
 * What is sent without a connection is lost, and nobody would know: every action looks for it first, then asks, if it is
 * dangerous, then leaves its name in the terminal.
 */
export function useActions(vehicle: string) {
  const t = useT();
  const [busy, setBusy] = useState('');
  const [echoes, setEchoes] = useState<readonly string[]>([]);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const act: Act = (name, action, { danger, sent } = {}) => {
    const isLinked = () => {
      if (adminSocket.getSnapshot().status === 'connected') return true;
      Alert.alert(
        t('Diagnostic link'),
        t(
          'Not connected to the diagnostic server: the command would be dropped without a trace. Wait for the link, or check your session.',
        ),
      );
      return false;
    };
    const go = () => {
      // The connection may have gone while the question stood.
      if (!isLinked()) return;
      action();
      sent?.();
      setEchoes((before) => [...before, name].slice(-MOST_ECHOES));
      setBusy(name);
      clearTimeout(timer.current);
      timer.current = setTimeout(() => setBusy(''), BUSY_FOR);
    };
    if (danger === undefined) return go();
    if (!isLinked()) return;
    Alert.alert(name, `${vehicle}\n${danger || t('Confirm this command?')}`, [
      { text: t('Cancel'), style: 'cancel' },
      { text: t('Confirm'), style: 'destructive', onPress: go },
    ]);
  };

  return { act, busy, echoes, clearEchoes: () => setEchoes([]) };
}
