import { dateText } from '../world/clock';
import type { World } from '../world/world';
import { peopleOf, type Person } from './people';

export interface Message {
  id: number;
  /** Key of the writer. */
  from: string;
  text: string;
  at: number;
  /** In a conversation of two: the other has seen it. */
  read: boolean;
  /** Who chose what, by the writer's key. */
  reactions: Map<string, string>;
  /** Number of the message that it answers. */
  answers?: number;
}

export const wrote = (world: World, from: string, text: string, at: number, answers?: number): Message => ({
  id: world.nextId(),
  from,
  text,
  at,
  read: false,
  reactions: new Map(),
  answers,
});

/** Somebody without an account any more is called by the number. */
function unknown(key: string): Person {
  const [userid = 0, subuserid = 0] = key.split(':').map(Number);
  return { key, userid, subuserid, username: `#${userid}`, cmpname: '', country: '', partner: false };
}
export const personOf = (world: World, key: string) => peopleOf(world).get(key) ?? unknown(key);

export function reactionsOf(world: World, { reactions }: Message) {
  const emojis = [...new Set(reactions.values())];
  return emojis.map((emoji) => {
    const users = [...reactions].filter(([, chosen]) => chosen === emoji).map(([key]) => personOf(world, key).username);
    return { emoji, count: users.length, users: users.join(', ') };
  });
}

export function quoteOf(world: World, all: readonly Message[], id: number | undefined) {
  const answered = id ? all.find((message) => message.id === id) : undefined;
  if (!answered) return undefined;
  const preview = answered.text.replace(/^\[\w+:.*:([^:\]]*)\]$/, '📎 $1').slice(0, 60);
  return { id: answered.id, senderName: personOf(world, answered.from).username, preview };
}

/** A page before a moment, the oldest first, and whether there is more. */
export function pageOf(all: readonly Message[], count: number, before = Infinity) {
  const older = all.filter(({ at }) => at < before);
  return { rows: older.slice(-count), more: older.length > count ? 1 : 0 };
}

export const timeOf = ({ at }: Message) => dateText(at);
