import { accountGeneration } from '../server/credentials';

/**
 * Gives a function that asks once for all who ask the same meanwhile. For another key or account, or once the answer has
 * come, it asks anew.
 */
export function sharedAnswer<Answer>(ask: (key: string) => Promise<Answer>) {
  let last: { name: string; answer: Promise<Answer> } | undefined;
  return (key = ''): Promise<Answer> => {
    const name = `${accountGeneration()} ${key}`;
    if (last?.name === name) return last.answer;
    const answer = ask(key).finally(() => {
      if (last?.answer === answer) last = undefined;
    });
    last = { name, answer };
    return answer;
  };
}
