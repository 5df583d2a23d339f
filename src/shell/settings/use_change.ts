import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { failureText, inWords, unconfirmed } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { useRunning } from '@/core/state/running';

/** Sends what the server must confirm, one thing at a time, and tells the user how it ended. */
export function useChange() {
  const t = useT();
  const { running, run } = useRunning<'change'>();

  /** `done` and `refused` are texts for `t`, the second for a refusal without words. Gives whether it was confirmed. */
  const send = async (request: () => Promise<unknown>, done: string, refused: string) => {
    let isConfirmed = false;
    await run('change', async () => {
      const current = whileCurrent();
      const mistake = await request().then(
        (reply) => {
          const said = unconfirmed(reply);
          return said === undefined ? undefined : inWords(said, refused);
        },
        (failure: unknown) => failureText(failure, 'Connection error'),
      );
      // Whoever signed in meanwhile changed nothing.
      if (!current()) return;
      isConfirmed = mistake === undefined;
      if (mistake === undefined) Alert.alert(t('Success'), t(done));
      else Alert.alert(t('Error'), t(mistake));
    });
    return isConfirmed;
  };
  return { busy: running.length > 0, send };
}
