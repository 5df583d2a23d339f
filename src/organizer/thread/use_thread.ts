import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { htmlToText } from '@/kit/values/html_text';

import { getFeedbackFlow, type OrganizerObservation } from '../api/activities';

/** An observation as it is shown. Below 0 its id is not the server's, which has only just taken it. */
export interface Said extends Omit<OrganizerObservation, 'content'> {
  key: number;
  text: string;
}

/** What was said about an activity, and how to show at once what the server has taken. */
export function useThread(feedbackId: number) {
  // To read it marks it as read, so it is read only for who opens it or comes back.
  const loaded = useLoad(feedbackId, () => readThread(feedbackId), { once: true });
  useReloadOnFocus(loaded);
  const changeFlow = (edit: (flow: readonly Said[]) => Said[]) =>
    loaded.change((thread) => thread && { ...thread, flow: edit(thread.flow) });
  return {
    loaded,
    added: (text: string) => changeFlow((flow) => [...flow, justSaid(text)]),
    changed: (id: number, text: string) =>
      changeFlow((flow) => flow.map((said) => (said.id === id ? { ...said, text } : said))),
    removed: (id: number) => changeFlow((flow) => flow.filter((said) => said.id !== id)),
  };
}

/** Texts are made of their HTML here, once, and not whenever something is drawn. */
async function readThread(feedbackId: number) {
  const thread = await getFeedbackFlow(feedbackId);
  const flow = thread?.flow.map(({ content, ...said }): Said => ({ ...said, key: said.id, text: htmlToText(content) }));
  return thread && { ...thread, flow: flow ?? [] };
}

function justSaid(text: string): Said {
  const id = -Date.now();
  return { id, key: id, text, employee: '', editable: true, readed: false, elapsdays: 0 };
}
