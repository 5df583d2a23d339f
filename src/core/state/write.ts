import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef, useState } from 'react';

import { Alert, requestAlert } from '../dialogs/alert_requests';
import { useT, type Translate } from '../i18n';
import { report } from '../report';
import { CREDENTIAL_KEYS, onAccountChange, tokenStorage } from '../server/credentials';
import { failureInWords, MAY_BE_DONE, type FailureTexts } from '../server/failure_texts';
import { NothingSent, RequestFailed } from '../server/wire';
import { onSignOut } from '../session/auth_api';
import { AuthContext } from '../session/session_context';
import { whileCurrent } from './current';
import { noteChange } from './fresh';
import { isSame } from './likeness';
import type { Undo } from './merging';
import { useRunning } from './running';
import { AccountLeft } from './soon';

/** Shown as given. */
interface Message {
  title: string;
  text?: string;
}

export interface Question extends Message {
  /** Of the button that goes on; default "Confirm". */
  accept?: string;
  /** Of the one that doesn't; default "Cancel". */
  decline?: string;
  danger?: boolean;
  /** In the middle of a write: what the answer holds for, if that is not just what the texts say. */
  of?: unknown;
  /** After a no. */
  onDecline?: () => void;
  /** It names what it is about, as its outcome will: so its answer counts even when the screen has gone. */
  lasting?: boolean;
}

/**
 * Asks, in the middle of a write, about what has only come out then. After a no the write ends, and nothing is told; the
 * form stays as it is. After a yes the write begins anew, since what was read before the question may be old by then. Now
 * the same question passes, and another one is asked.
 */
export type Agree = (question: Question) => Promise<void>;

class Declined extends Error {
  override name = 'Declined';
}

class Agreed extends Error {
  override name = 'Agreed';
}

/** Does a piece of work that may ask; `answerTo` asks the user, and fails for a no. See `Agree`. */
export async function agreeing<Result>(
  answerTo: (question: Question) => Promise<void>,
  work: (agree: Agree) => Promise<Result>,
): Promise<Result> {
  const agreed: unknown[] = [];
  const agree: Agree = async (question) => {
    const { title, text, of = text } = question;
    if (agreed.some((one) => isSame(one, [title, of]))) return;
    await answerTo(question);
    agreed.push([title, of]);
    throw new Agreed();
  };
  for (;;) {
    try {
      return await work(agree);
    } catch (failure) {
      if (!(failure instanceof Agreed)) throw failure;
    }
  }
}

/** Asks before a colleague's change is undone: `name` says of what, and `say` calls a choice, his and one's own. */
export const agreeToUndo =
  <Fields>(
    agree: Agree,
    t: Translate,
    name?: string,
    say: (choice: Partial<Fields>) => string | undefined = () => undefined,
  ): Undo<Fields> =>
  (of, mine) => {
    const text = [name, say(of) && `${say(of)} → ${say(mine) || '—'}`].filter(Boolean).join('\n');
    return agree({ title: t('This has been changed meanwhile'), text, accept: t('Save'), danger: true, of });
  };

/** Without an answer a write may have been carried out, and that is told; for a new record give `MAY_EXIST`. */
export interface WriteOptions<Result> extends FailureTexts {
  /** Asked first. */
  ask?: Question;
  /** Stands in `running` meanwhile. */
  key?: string;
  /** The name of what is written. An outcome that finds the user on another screen begins with it. */
  about?: string;
  /** Of the dialog that tells a failure; default "Error". */
  title?: string;
  /** After a success. */
  done?: (result: Result) => void;
  /** After a failure too, as a part of it may have been carried out. */
  ended?: () => void;
  /** Tells the success. */
  tell?: Message | ((result: Result) => Message);
  /** After a success, and its telling: leaves the screen, or closes what this closes. */
  back?: boolean | (() => void);
}

/**
 * How a screen writes to the server. `work` gives its result or fails, with `Refused` where the server said no. A
 * failure is told in a dialog, above any open sheet, and leaves the screen as it is, with all that was typed. Once the
 * account has changed nothing is done any more, and only a failure is told, with the account's name. A write begins only
 * while its screen is in front and no other one runs; with `parallel`, no other of its key.
 *
 *   const { write, busy } = useWrite();
 *   write(() => form.store(storeDriver), { refused: 'Could not save', done: form.saved, back: true });
 */
export function useWrite({ parallel = false } = {}) {
  const t = useT();
  const { running, run } = useRunning<string>(!parallel);
  const { isInFront, leave } = useFront();
  const user = use(AuthContext)?.user;

  const answerTo = async (question: Question) => {
    let undo: (() => void) | undefined;
    const answer = new Promise<void>((yes, no) => {
      const decline = () => no(new Declined());
      // The dialog goes with the account, and the write must not wait for ever.
      undo = onAccountChange(decline);
      const declined = () => {
        question.onDecline?.();
        decline();
      };
      askThis(t, question, yes, declined);
    });
    await answer.finally(undo);
  };

  function write<Result>(work: (agree: Agree) => Promise<Result>, options: WriteOptions<Result> = {}) {
    const { ask, key = 'write', about, title = t('Error'), done, ended, tell, back } = options;
    const current = whileCurrent();
    const named = (text?: string) =>
      about && about !== text && (ask?.lasting || !isInFront()) ? [about, text].filter(Boolean).join('\n') : text;
    const goBack = () => back && current() && leave(back);
    /** On another screen there is nothing to look at before an answer. */
    const asked = ({ text, decline, onDecline, ...question }: Question) =>
      answerTo({ ...question, text: named(text), ...(isInFront() ? { decline, onDecline } : undefined) });

    /** Gives what is left to do once nothing runs any more: a form that is being saved holds the user. */
    const succeed = (result: Result) => {
      done?.(result);
      if (!tell) return goBack;
      const { title: said, text } = typeof tell === 'function' ? tell(result) : tell;
      const buttons = [{ text: 'OK', style: 'primary', onPress: goBack } as const];
      // Brushed aside, it would leave a form open that has been stored already.
      requestAlert({ title: said, message: named(text), buttons, dismissible: !back });
    };
    const send = () => {
      if (!current() || !(isInFront() || ask?.lasting)) return;
      let last: (() => void) | undefined;
      void run(key, async () => {
        const isForSomebodyElse = untilSomebodyElse();
        const [outcome] = await Promise.allSettled([agreeing(asked, work)]);
        const isTooLate = isForSomebodyElse();
        if (outcome.status === 'rejected' && outcome.reason instanceof Declined) return;
        if (back) noteChange();
        if (!current()) {
          if (outcome.status === 'fulfilled' || isTooLate) return;
          // It concerns another account than the one that shows.
          const isUnsent = outcome.reason instanceof AccountLeft;
          const why = isUnsent ? undefined : t(whyFailed(outcome.reason, options));
          const whose = [user?.company || user?.username, about ?? options.title, why];
          return Alert.alert(isUnsent ? t('Not saved') : title, whose.filter(Boolean).join('\n'));
        }
        ended?.();
        if (outcome.status === 'fulfilled') last = succeed(outcome.value);
        else {
          report('write', outcome.reason);
          Alert.alert(title, named(t(whyFailed(outcome.reason, options))));
        }
      }).then(() => last?.());
    };

    if (!ask) return send();
    if (parallel ? running.includes(key) : running.length) return;
    askThis(t, ask, send);
  }

  return { write, busy: running.length > 0, running };
}

/** Gives whether somebody else has signed in since, after a sign-out: what failed before is not for him to read. */
function untilSomebodyElse() {
  let hasSignedOut = false;
  const stop = onSignOut(() => (hasSignedOut = true));
  return () => {
    stop();
    return hasSignedOut && tokenStorage.syncGet(CREDENTIAL_KEYS.TOKEN) !== '';
  };
}

function askThis(t: Translate, { title, text, accept, decline, danger }: Question, yes: () => void, no?: () => void) {
  requestAlert({
    title,
    message: text,
    buttons: [
      { text: decline ?? t('Cancel'), style: 'cancel', onPress: no },
      { text: accept ?? t('Confirm'), style: danger ? 'destructive' : 'primary', onPress: yes },
    ],
    // A write that waits for the answer must get one.
    dismissible: !no,
  });
}

function whyFailed(failure: unknown, { unreachable, ...texts }: FailureTexts) {
  if (failure instanceof NothingSent) return failure.message;
  return failureInWords(failure, {
    ...texts,
    unreachable: unreachable ?? (failure instanceof RequestFailed ? MAY_BE_DONE : undefined),
  });
}

function useFront() {
  const navigation = use(NavigationContext);
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  const isInFront = () => isMounted.current && (navigation?.isFocused() ?? true);

  // Only after the next drawing and all its effects: until then a form still holds the user back for its unsaved changes.
  const [leaving, setLeaving] = useState<{ way: true | (() => void) }>();
  const go = useEffectEvent((way: true | (() => void)) => {
    if (!isInFront()) return;
    if (way === true) navigation?.goBack();
    else way();
  });
  useEffect(() => {
    if (leaving) void Promise.resolve().then(() => go(leaving.way));
  }, [leaving]);

  return { isInFront, leave: (way: true | (() => void)) => setLeaving({ way }) };
}
