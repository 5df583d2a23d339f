import { nextReturn } from '../app_state/foreground';

let last: Promise<unknown> = Promise.resolve();

/**
 * Has the phone ask for one permission after the other. Of two questions at a time neither gets its answer, and the
 * library behind photos and notifications then waits for its own until the application is started anew.
 */
export function askInTurn<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const answer = last.then(ask);
  // One that is never answered holds up no other.
  last = last.then(() => Promise.race([answer, nextReturn()])).catch(() => {});
  return answer;
}
