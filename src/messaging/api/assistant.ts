import { ask } from '@/core/server/ask';
import { api } from '@/core/server/http';
import { record, rows, text } from '@/core/server/read';
import { confirmed, inSession, Refused } from '@/core/server/replies';

export interface ChatbotMessage {
  role: 'user' | 'assistant';
  content: string;
}

const ASSISTANT = { plug: 'TaxiChatbot', package: 'taxi', app: 'passenger' };

/** The last messages of the conversation, which the server keeps; the newest is the last. */
export async function getAssistantHistory(): Promise<ChatbotMessage[]> {
  const reply = confirmed(await ask({ ...ASSISTANT, task: 'history', limit: 50 }));
  return rows(reply).map(({ role, content }) => ({
    role: role === 'user' ? 'user' : 'assistant',
    content: text(content),
  }));
}

/** Gives the answer, also the one that says what went wrong. A question is never asked twice: it would stand there twice. */
export async function askAssistant(question: string): Promise<string> {
  const answer = text(record(inSession(await post('send', { message: question }))).text);
  if (!answer.trim()) throw new Refused('');
  return answer;
}

export const clearAssistant = () => post('clear');

/** The account's parameters go along only in a body that has something in it. */
async function post(task: string, fields: { message?: string } = {}) {
  return (await api.post('', { task }, { params: { ...ASSISTANT, task, ...fields }, once: true })).data;
}
