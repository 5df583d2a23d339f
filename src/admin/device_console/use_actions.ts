import { useEffect, useRef, useState } from 'react';

import { useT } from '@/core/i18n';

import { useConfirm, useLink } from '../socket/use_link';

const MOST_ECHOES = 20;
const BUSY_FOR = 1200;

interface Options {
  /** The user is asked this first; an empty text asks in general words. */
  danger?: string;
  /** It cuts the engine: the security code comes first. */
  cutsEngine?: boolean;
  /** After it went out. */
  sent?: () => void;
}

/** `name` is the action's, as its button shows it. */
export type Act = (name: string, action: () => void, options?: Options) => void;

export type Actions = Pick<ReturnType<typeof useActions>, 'act' | 'busy'>;

/**
 * Every action looks for the connection first, then asks, if it is dangerous, then leaves its name in the terminal.
 */
export function useActions(vehicle: string) {
  const t = useT();
  const whenLinked = useLink();
  const confirm = useConfirm();
  const [busy, setBusy] = useState('');
  const [echoes, setEchoes] = useState<readonly string[]>([]);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const [cut, setCut] = useState<() => void>();

  const act: Act = (name, action, { danger, cutsEngine, sent } = {}) => {
    const go = () => {
      action();
      sent?.();
      setEchoes((before) => [...before, name].slice(-MOST_ECHOES));
      setBusy(name);
      clearTimeout(timer.current);
      timer.current = setTimeout(() => setBusy(''), BUSY_FOR);
    };
    if (cutsEngine) return whenLinked(() => setCut(() => go));
    const ask = () => confirm(name, `${vehicle}\n${danger || t('Confirm this command?')}`, go);
    whenLinked(danger === undefined ? go : ask);
  };

  const engineCut = cut && { onCut: cut, onClose: () => setCut(undefined) };
  return { act, busy, echoes, clearEchoes: () => setEchoes([]), engineCut };
}
