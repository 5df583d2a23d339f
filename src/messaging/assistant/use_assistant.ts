import { useState } from 'react';

import { useT } from '@/core/i18n';
import { hasSessionEnded, LOG_IN_AGAIN } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { useLoad } from '@/core/state/load';
import { useRunning } from '@/core/state/running';
import { soon } from '@/core/state/soon';
import { useWrite } from '@/core/state/write';

import { askAssistant, clearAssistant, getAssistantHistory, type ChatbotMessage } from '../api/assistant';

const WELCOME =
  'Hi 👋  I am the Torvane Taxi assistant. I can help you book a ride, manage your MoMo payment, track your driver, and more. Ask me your question.';

const NO_ANSWER = 'Network error. Please try again.';

/** The conversation with the assistant, and the question that is being typed. */
export function useAssistant() {
  const t = useT();
  /** What was said since the conversation was read. */
  const [said, setSaid] = useState<readonly ChatbotMessage[]>([]);
  const history = useLoad(
    'assistant',
    async () => {
      const kept = await getAssistantHistory();
      // What was said meanwhile may not stand in it.
      setSaid((last) => last.filter((one) => !said.includes(one)));
      return kept;
    },
    { once: true },
  );
  const [typed, setTyped] = useState('');
  /** Questions whose answer has not come, each with how often it had been asked before. */
  const [unanswered] = useState(() => new Map<string, number>());
  const { running, run } = useRunning<'question'>();
  const { write, busy: isClearing } = useWrite();

  const isWaiting = running.length > 0;
  const before: readonly ChatbotMessage[] = history.data?.length
    ? history.data
    : history.data
      ? [{ role: 'assistant', content: t(WELCOME) }]
      : [];
  const canAsk = !isWaiting && !isClearing;

  const say = (role: ChatbotMessage['role'], content: string) => setSaid((last) => [...last, { role, content }]);
  const ask = () => {
    const question = typed.trim();
    if (!question || !canAsk) return;
    const current = whileCurrent();
    const timesIn = (rows: readonly ChatbotMessage[]) =>
      rows.filter(({ role, content }) => role === 'user' && content === question).length;
    const isRepeated = unanswered.has(question);
    const before = unanswered.get(question) ?? (history.data ? timesIn([...history.data, ...said]) : Infinity);
    /** The conversation, if the server has the question in it by now: only its answer was lost. */
    const findKept = async () => {
      const kept = await soon(getAssistantHistory());
      return kept && timesIn(kept) > before ? kept : undefined;
    };
    void run('question', async () => {
      setTyped('');
      say('user', question);
      let why: unknown;
      const lookUp = (failure: unknown) => {
        why = failure;
        return findKept();
      };
      const answer = (isRepeated && (await findKept())) || (await askAssistant(question).catch(lookUp));
      if (!current()) return;
      if (answer === undefined) {
        unanswered.set(question, before);
        say('assistant', t(hasSessionEnded(why) ? LOG_IN_AGAIN : NO_ANSWER));
        // To be asked again without being typed again.
        return setTyped(question);
      }
      unanswered.delete(question);
      if (typeof answer === 'string') return say('assistant', answer);
      history.change(() => answer);
      setSaid(answer.at(-1)?.role === 'user' ? [{ role: 'assistant', content: t(NO_ANSWER) }] : []);
    });
  };
  const clear = () =>
    write(clearAssistant, {
      ask: {
        title: t('Clear conversation?'),
        text: t('All messages will be deleted.'),
        accept: t('Clear'),
        danger: true,
      },
      ended: history.reload,
      done() {
        setSaid([]);
        history.change(() => []);
      },
    });

  return {
    history,
    messages: [...before, ...said],
    /** Whether the newest message came while the user was here. */
    isLive: said.length > 0,
    typed,
    setTyped,
    isWaiting,
    ask: typed.trim() && canAsk ? ask : undefined,
    clear: canAsk && !history.reading ? clear : undefined,
  };
}
