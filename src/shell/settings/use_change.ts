import { useRef, useState } from 'react';

import { Alert } from '@/core/alerts';
import { whileCurrent } from '@/core/current';
import { useT } from '@/core/i18n';
import { inWords, unconfirmed } from '@/core/replies';

/**
 * Sends what the server must confirm, and tells the user how it ended. One at a time, even with two presses so close
 * together that the button could not be disabled between them.
 */
export function useChange() {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const started = useRef(false);

  /** `done` and `refused` are texts for `t`, the second for a refusal without words. Gives whether it was confirmed. */
  const send = async (request: () => Promise<unknown>, done: string, refused: string) => {
    if (started.current) return false;
    started.current = true;
    setBusy(true);
    const current = whileCurrent();
    const mistake = await request().then(
      (reply) => {
        const said = unconfirmed(reply);
        return said === undefined ? undefined : inWords(said, refused);
      },
      (failure: unknown) => (failure instanceof Error && failure.message) || 'Connection error',
    );
    started.current = false;
    setBusy(false);
    // Whoever signed in meanwhile changed nothing.
    if (!current()) return false;
    if (mistake === undefined) Alert.alert(t('Success'), t(done));
    else Alert.alert(t('Error'), t(mistake));
    return mistake === undefined;
  };
  return { busy, send };
}
