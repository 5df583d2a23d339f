/*
 * Answers the chat verbs between two people: who is online, the directory, history, sending,
 * reactions, search and call signalling. A handler turns the account and sub-user in a line into a
 * key, gets the shared message array through `conversation` and changes it in place. Replies then
 * go three ways: `answer` to the asking client, `tellOwn` to the writer's other clients and `tell`
 * to the other person. Nothing is queued for somebody offline; they find the messages later
 * through RECENT and HISTORY.
 */
import { dateText, readDate } from '../world/clock';
import { perWorld } from '../world/kept';
import type { World } from '../world/world';
import { pageOf, personOf, quoteOf, reactionsOf, timeOf, wrote, type Message } from './messages';
import { keyOf, peopleOf, type Person } from './people';
import { conversationsOf, pairOf } from './seed';

/** One line of a client, and whom it can speak to. */
export interface Talk {
  world: World;
  /**
   * Taken once per line, so a stored message and the date sent with it agree.
   */
  now: number;
  /** Key of the writer. */
  me: string;
  /** Name of the writer's web session. */
  session: string;
  /** To the client itself. */
  answer(verb: string, ...fields: (string | number)[]): void;
  /** To every client of a person. */
  tell(key: string, verb: string, ...fields: (string | number)[]): void;
  /** To the writer's other clients. */
  tellOwn(verb: string, ...fields: (string | number)[]): void;
  isOnline(key: string): boolean;
  /**
   * The session of the first client found for that person, or an empty string when they are
   * offline.
   */
  sessionOf(key: string): string;
}

/** Gets the fields behind the verb. */
export type Handler = (talk: Talk, fields: readonly string[]) => void;

/** The conversation that each opened last. */
const lastOpened = perWorld(() => new Map<string, object>());

/**
 * Stores a new empty array at the first use, so that a message pushed onto the result is kept.
 * Code that merely looks, such as RECENT, reads the map itself and leaves no empty conversations
 * behind.
 */
function conversation({ world, me }: Talk, other: string): Message[] {
  const pair = pairOf(me, other);
  const messages = conversationsOf(world).get(pair) ?? [];
  conversationsOf(world).set(pair, messages);
  return messages;
}

const unreadFrom = (messages: readonly Message[], from: string) =>
  messages.filter((message) => message.from === from && !message.read).length;

/**
 * `all` must be the whole conversation and not just the page, or a quote of an older message would
 * not be found.
 */
function rowOf({ world, me }: Talk, all: readonly Message[], message: Message) {
  const { userid, subuserid } = personOf(world, message.from);
  return {
    id: message.id,
    time: timeOf(message),
    from: message.from === me ? 'local' : 'remote',
    userid,
    subuserid,
    message: message.text,
    readed: message.read,
    reactions: reactionsOf(world, message),
    replyTo: quoteOf(world, all, message.answers),
  };
}

/** The fields of a person who is there, for somebody else. */
export function onlineFields(talk: Talk, { key, cmpname, username, country, userid, subuserid, partner }: Person) {
  // Counts what this person wrote and the receiver of the line has not read yet.
  const unread = unreadFrom(conversationsOf(talk.world).get(pairOf(talk.me, key)) ?? [], key);
  return [talk.sessionOf(key), cmpname, username, country, userid, subuserid, unread, partner ? 1 : 0];
}

const directoryRow = ({ userid, subuserid, username, cmpname, country, partner }: Person) => ({
  userid,
  subuserid,
  username,
  cmpname,
  country,
  partner: partner ? 1 : 0,
});

/**
 * The first two fields name the addressee and are replaced by the writer's own numbers; the rest
 * passes unchanged. `TYPING|100|8` from `100:0` reaches `100:8` as `TYPINGNOTIFY|100|0`. If the
 * addressee is offline the line is lost, and the writer gets no reply in either case.
 */
const relayed =
  (verb: string): Handler =>
  (talk, [userid = '', subuserid = '', ...rest]) => {
    const me = personOf(talk.world, talk.me);
    talk.tell(keyOf(userid, subuserid), verb, me.userid, me.subuserid, ...rest);
  };

export const contactHandlers: Readonly<Record<string, Handler>> = {
  ONLINE(talk) {
    // One line per person online, then ONLINEDONE even when there was nobody, so the client knows
    // that the list is complete.
    for (const person of peopleOf(talk.world).values())
      if (person.key !== talk.me && talk.isOnline(person.key)) talk.answer('ONLINE', ...onlineFields(talk, person));
    talk.answer('ONLINEDONE');
  },
  CONTACTS({ world, answer }) {
    answer('CONTACTSDONE', JSON.stringify([...peopleOf(world).values()].map(directoryRow)));
  },
  RECENT(talk) {
    const rows = [...peopleOf(talk.world).values()].flatMap((person) => {
      const messages = conversationsOf(talk.world).get(pairOf(talk.me, person.key)) ?? [];
      const last = messages.at(-1);
      // Goes through the directory and not the conversations, so a partner in a chat who is not in
      // the directory does not appear. Conversations without messages are left out.
      if (!last || person.key === talk.me) return [];
      const { userid, subuserid, username, cmpname, country } = person;
      const summary = { unread: unreadFrom(messages, person.key), lastDate: timeOf(last), lastMessage: last.text };
      return [{ userid, subuserid, username, cmpname, country, ...summary }];
    });
    const opened = lastOpened(talk.world).get(talk.me) ?? {};
    talk.answer('RECENTDONE', JSON.stringify(opened), JSON.stringify(rows));
  },
  SETLASTCHAT({ world, me }, [type, first = '', second = '']) {
    const contact = { type, userid: Number(first), subuserid: Number(second) };
    // For a group, `first` is the group's id; for a person it is the account, with the sub-user in
    // `second`. RECENT sends the stored object back as JSON, or `{}` when nothing was opened yet.
    lastOpened(world).set(me, type === 'group' ? { type, groupId: Number(first) } : contact);
  },
  HISTORY(talk, [userid = '', subuserid = '', , count = '40']) {
    const all = conversation(talk, keyOf(userid, subuserid));
    // In the seeded conversation of 300 messages the default count gives the last 40, oldest
    // first, and 1 for `more`.
    const { rows, more } = pageOf(all, Number(count));
    talk.answer('HISTORYDONE', userid, subuserid, '', more, JSON.stringify(rows.map((row) => rowOf(talk, all, row))));
  },
  LOADOLDER(talk, [userid = '', subuserid = '', time = '', count = '50']) {
    const all = conversation(talk, keyOf(userid, subuserid));
    // The limit is exclusive: a message dated exactly `time` is not sent again.
    const { rows, more } = pageOf(all, Number(count), readDate(time));
    talk.answer('LOADOLDERDONE', userid, subuserid, more, JSON.stringify(rows.map((row) => rowOf(talk, all, row))));
  },
  SEND(talk, fields) {
    const [key = '', , , , userid = '', subuserid = '', text = '', answers] = fields;
    const other = keyOf(userid, subuserid);
    const all = conversation(talk, other);
    // A missing, zero or non-numeric `answers` means that the message quotes nothing.
    const message = wrote(talk.world, talk.me, text, talk.now, Number(answers) || undefined);
    all.push(message);
    const me = personOf(talk.world, talk.me);
    const end = [
      dateText(talk.now),
      JSON.stringify({ id: message.id, replyTo: quoteOf(talk.world, all, message.answers) }),
    ];
    // The client's own `key` comes back with the message's new id in `end`, so it can match the
    // line to what it sent. The receiver's copy below leaves key and session empty, names the
    // sender and says `remote`.
    const own = [key, talk.session, '', '', me.userid, me.subuserid, text, 'local', ...end];
    talk.answer('SEND', ...own);
    talk.tellOwn('SEND', ...own);
    talk.tell(other, 'SEND', '', '', me.cmpname, me.username, me.userid, me.subuserid, text, 'remote', ...end);
  },
  MARKREAD(talk, [userid = '', subuserid = '']) {
    const other = keyOf(userid, subuserid);
    // The filter must run before the flags are set, because its length decides below whether the
    // other person is notified.
    const unread = conversation(talk, other).filter((message) => message.from === other && !message.read);
    for (const message of unread) message.read = true;
    // Sent even when nothing was unread, whereas READNOTIFY goes out only if a flag has changed.
    talk.tellOwn('MARKREADSELF', userid, subuserid);
    const me = personOf(talk.world, talk.me);
    if (unread.length) talk.tell(other, 'READNOTIFY', me.userid, me.subuserid);
  },
  TYPING: relayed('TYPINGNOTIFY'),
  SEARCH({ world, answer, isOnline }, [text = '']) {
    const wanted = text.toLowerCase();
    // An empty text matches everybody, since every string includes it; the cut at 50 limits the
    // reply.
    const found = [...peopleOf(world).values()].filter(({ username, cmpname }) =>
      `${username} ${cmpname}`.toLowerCase().includes(wanted),
    );
    const rows = found.slice(0, 50).map((person) => ({ ...directoryRow(person), online: isOnline(person.key) }));
    answer('SEARCHDONE', JSON.stringify(rows));
  },
  SEARCHMSG(talk, [userid = '', subuserid = '', text = '']) {
    const all = conversation(talk, keyOf(userid, subuserid));
    // Keeps the newest 50 matches, still oldest first.
    const found = all.filter((message) => message.text.toLowerCase().includes(text.toLowerCase())).slice(-50);
    talk.answer('SEARCHMSGDONE', userid, subuserid, JSON.stringify(found.map((row) => rowOf(talk, all, row))));
  },
  REACT(talk, [id, emoji = '', userid = '', subuserid = '']) {
    const other = keyOf(userid, subuserid);
    const message = conversation(talk, other).find((one) => one.id === Number(id));
    if (!message) return;
    // A person's second reaction to a message replaces the first. The full new tally goes to both
    // sides, not just the change.
    message.reactions.set(talk.me, emoji);
    const reactions = JSON.stringify(reactionsOf(talk.world, message));
    talk.answer('REACTDONE', message.id, reactions);
    talk.tell(other, 'REACTNOTIFY', message.id, '', '', '', '', reactions);
  },
  DELETE(talk, [id, userid = '', subuserid = '']) {
    const other = keyOf(userid, subuserid);
    const all = conversation(talk, other);
    // Somebody can delete only what they wrote; for any other id the line ends without a reply.
    const message = all.find((one) => one.id === Number(id) && one.from === talk.me);
    if (!message) return;
    // Taking it out of the shared array removes it for both people. Messages that answered it lose
    // their quote, as `quoteOf` no longer finds it.
    all.splice(all.indexOf(message), 1);
    talk.answer('DELETEDONE', message.id);
    talk.tellOwn('DELETEDONE', message.id);
    talk.tell(other, 'MSGDELETED', message.id);
  },

  // With an empty server list WebRTC has no STUN or TURN server to use, so a call needs a direct
  // path between the two browsers.
  GET_TURN_CREDENTIALS: ({ answer }) => answer('TURN_CREDENTIALS', JSON.stringify({ iceServers: [] })),
  // Unlike `relayed`, this adds the caller's name, so that it reaches the person called together
  // with the offer.
  CALL_OFFER(talk, [userid = '', subuserid = '', ...call]) {
    const me = personOf(talk.world, talk.me);
    talk.tell(keyOf(userid, subuserid), 'OFFER', me.userid, me.subuserid, me.username, ...call);
  },
  CALL_ANSWER: relayed('ANSWER'),
  CALL_ICE: relayed('ICE'),
  CALL_RINGING: relayed('RINGING'),
  CALL_REJECT: relayed('REJECT'),
  CALL_BUSY: relayed('REJECT'),
  CALL_HANGUP: relayed('HANGUP'),
};
