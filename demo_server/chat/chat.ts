/*
 * Turns each line of a chat client into a call of one handler and sends the handler's replies back
 * as `CHAT|verb|...` lines. `receive` looks the verb up in the joined contact and group tables and
 * passes a fresh `Talk`, whose functions close over the client and its person's key. Who is online
 * is not stored here: each question filters `clients()` anew, so the caller's list decides.
 */
import type { Session } from '../sessions';
import type { World } from '../world/world';
import { groupHandlers } from './groups';
import { personKey, peopleOf } from './people';
import { contactHandlers, onlineFields, type Handler, type Talk } from './talk';

const handlers: Readonly<Record<string, Handler>> = { ...contactHandlers, ...groupHandlers };

export interface ChatClient {
  send: (line: string) => void;
  session?: Session;
}

/** The chat's part of the realtime socket; `clients` gives those that are signed in. */
export function makeChat(world: World, clients: () => ChatClient[], now: () => number) {
  const of = (key: string) => clients().filter(({ session }) => session && personKey(session) === key);
  const write = (client: ChatClient, verb: string, fields: readonly (string | number)[]) =>
    client.send(['CHAT', verb, ...fields].join('|'));

  const talkOf = (client: ChatClient, session: Session): Talk => {
    const me = personKey(session);
    return {
      world,
      me,
      now: now(),
      session: session.id,
      answer: (verb, ...fields) => write(client, verb, fields),
      tell: (key, verb, ...fields) => of(key).forEach((other) => write(other, verb, fields)),
      tellOwn: (verb, ...fields) =>
        of(me)
          .filter((other) => other !== client)
          .forEach((other) => write(other, verb, fields)),
      isOnline: (key) => of(key).length > 0,
      sessionOf: (key) => of(key)[0]?.session?.id ?? '',
    };
  };

  return {
    receive(client: ChatClient, session: Session, [verb = '', ...fields]: readonly string[]) {
      // `Object.hasOwn` keeps a verb such as `constructor` from reaching an inherited property. An
      // unknown verb gets no reply.
      if (Object.hasOwn(handlers, verb)) handlers[verb]?.(talkOf(client, session), fields);
    },
    /** Somebody has signed in, or their last client has gone. */
    presence(client: ChatClient, session: Session, isHere: boolean) {
      const person = peopleOf(world).get(personKey(session));
      // Somebody with two clients who closes one is still online, so OFFLINE goes out only when no
      // listed client carries their key.
      if (!person || (!isHere && of(person.key).length > 0)) return;
      for (const other of clients()) {
        if (other === client || !other.session || personKey(other.session) === person.key) continue;
        // The `Talk` is built for the receiver, because the unread count in the fields is the
        // receiver's own.
        if (isHere) write(other, 'ONLINE', onlineFields(talkOf(other, other.session), person));
        else write(other, 'OFFLINE', ['', person.userid, person.subuserid]);
      }
    },
  };
}
