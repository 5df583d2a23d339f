import {
  fields,
  flag,
  givenText,
  isRecord,
  list,
  number,
  oneOf,
  parseJson,
  record,
  text,
  texts,
} from '@/core/server/read';
import { again } from '@/core/state/again';
import { oneAtATime } from '@/core/state/turns';
import { storage } from '@/platform/storage';

import { readReactions } from './rows';
import {
  isUnconfirmed,
  newLocalId,
  readGroup,
  readQuote,
  type ChatContact,
  type ChatGroup,
  type ChatMessage,
  type ConversationKey,
} from './records';

export interface ChatIdentity {
  userid: number;
  subuserid: number;
  username: string;
  cmpname: string;
}

/** What the phone keeps, so that conversations show before the server has answered. */
export interface ChatCache {
  contacts: Readonly<Record<ConversationKey, ChatContact>>;
  groups: Readonly<Record<number, ChatGroup>>;
  /** The oldest first. */
  messages: Readonly<Record<ConversationKey, readonly ChatMessage[]>>;
  /** Lines that take something away, until the server has answered. */
  removals: readonly string[];
}

const KEPT_MESSAGES = 50;

const nameFor = (what: string, { userid, subuserid }: ChatIdentity) => `chat_${what}_${userid}_${subuserid}`;

/** What the phone has yet to take, by name, whoever is signed in by then. */
const unwritten = new Map<string, string>();
/** An older text must not end last. */
const inTurn = oneAtATime();

export const writeOut = () =>
  inTurn(async () => {
    for (const [name, text] of unwritten) {
      const isWritten = await storage.set(name, text).then(
        () => true,
        () => false,
      );
      if (isWritten && unwritten.get(name) === text) unwritten.delete(name);
    }
    retry(unwritten.size > 0);
  });
const retry = again(writeOut);

function write(what: string, owner: ChatIdentity, value: object) {
  unwritten.set(nameFor(what, owner), JSON.stringify(value));
  void writeOut();
}

async function read(what: string, owner: ChatIdentity) {
  const name = nameFor(what, owner);
  return record(parseJson(unwritten.get(name) ?? (await storage.get(name))));
}

/** There may be thousands: too much for a phone to write after each text. */
export const writeContacts = (owner: ChatIdentity, { contacts }: ChatCache) => write('contacts', owner, contacts);

export const writeCache = (owner: ChatIdentity, { contacts, groups, messages, removals }: ChatCache) =>
  write('cache', owner, {
    groups,
    removals,
    // Nothing can be sent to somebody unknown.
    contacts: mapOf(messages, (_all, key) => contacts[key]),
    messages: mapOf(messages, (all) => all.filter((one, at) => at >= all.length - KEPT_MESSAGES || isUnconfirmed(one))),
  });

/** Fails where the phone can't be read. */
export async function readCache(owner: ChatIdentity): Promise<ChatCache> {
  const [kept, contacts] = await Promise.all([read('cache', owner), read('contacts', owner)]);
  return {
    contacts: mapOf({ ...contacts, ...record(kept.contacts) }, readContact),
    groups: mapOf(record(kept.groups), readGroup),
    messages: mapOf(record(kept.messages), (all, key) =>
      list(all)
        .filter(isRecord)
        .map((row) => readMessage(row, key)),
    ),
    removals: texts(kept.removals),
  };
}

const mapOf = <From, To>(map: Readonly<Record<string, From>>, make: (value: From, key: string) => To) =>
  Object.fromEntries(Object.entries(map).map(([key, value]) => [key, make(value, key)]));

function readContact(value: unknown, key: ConversationKey): ChatContact {
  const row = record(value);
  const [userid, name] = [number(row.userid), text(row.username)];
  return {
    key,
    userid,
    subuserid: number(row.subuserid),
    // Earlier versions kept the number in place of a name.
    username: name === `#${userid}` ? '' : name,
    cmpname: text(row.cmpname),
    country: text(row.country),
    // Who is there now is told anew.
    online: false,
    partner: flag(row.partner),
    unread: number(row.unread),
    lastDate: text(row.lastDate),
    lastMessage: text(row.lastMessage),
    hasMore: row.hasMore !== false,
  };
}

const readStatus = oneOf(['pending', 'sent', 'failed', 'read'], 'sent');

/** With those that a message may lack: the type check names one that would be gone after a restart. */
type KeptFields = { [Name in Exclude<keyof ChatMessage, 'key' | 'isDoubtful'>]: ChatMessage[Name] };

const readKept = fields<KeptFields>({
  id: number,
  localId: (value) => text(value) || newLocalId(),
  fromMe: flag,
  message: text,
  senderName: givenText,
  time: text,
  status: readStatus,
  reactions: readReactions,
  replyTo: readQuote,
  after: givenText,
  repeats: (value) => number(value) || undefined,
});

function readMessage(row: unknown, key: ConversationKey): ChatMessage {
  const message = { ...readKept(row), key };
  // What waited when it was kept may have gone out since.
  return isUnconfirmed(message) ? { ...message, isDoubtful: true } : message;
}
