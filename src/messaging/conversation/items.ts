import type { Translate } from '@/core/i18n';
import { daysBetween, readDate, today } from '@/core/time/days';
import { dateWriter, fmtTime } from '@/kit/values/format';

import type { ChatMessage } from '../chat/records';

export interface DayItem {
  kind: 'day';
  key: string;
  day: string;
  /** The day on which it is read. */
  today: string;
}

export interface MessageItem {
  kind: 'message';
  key: string;
  message: ChatMessage;
  /** The writer's name stands above it. */
  named: boolean;
}

export type ConversationItem = DayItem | MessageItem;

/** What was made for a message the last time: a row whose item is the same is not drawn again. */
const madeFor = new WeakMap<ChatMessage, { day?: DayItem; row?: MessageItem }>();

/** The rows of a conversation, from the oldest to the newest message, each day under its heading. */
export function messageItems(messages: readonly ChatMessage[], isGroup: boolean): ConversationItem[] {
  const thisDay = today();
  const items: ConversationItem[] = [];
  let lastDay = '';
  let lastWriter = '';
  for (const message of messages) {
    const made = madeFor.get(message) ?? {};
    madeFor.set(message, made);

    const day = dayOf(message.time);
    if (day && day !== lastDay) {
      lastDay = day;
      lastWriter = '';
      if (made.day?.today !== thisDay) {
        made.day = { kind: 'day', key: `day ${message.localId}`, day, today: thisDay };
      }
      items.push(made.day);
    }

    const writer = message.senderName ?? '';
    const named = isGroup && !message.fromMe && writer !== lastWriter;
    lastWriter = writer;
    if (made.row?.named !== named) made.row = { kind: 'message', key: message.localId, message, named };
    items.push(made.row);
  }
  return items;
}

const dayOf = (time: string) => (isNone(time) ? '' : (/\d{4}-\d\d-\d\d/.exec(time)?.[0] ?? time.slice(0, 10)));

/** The server's zeros. */
const isNone = (time: string) => time.startsWith('0000');

const writeDay = dateWriter({ weekday: 'long', day: 'numeric', month: 'long' });

/** A day as it is called on another one, which is "today". */
export function dayLabel(day: string, today: string, t: Translate): string {
  const date = readDate(day);
  const now = readDate(today);
  if (!date || !now) return day;
  if (day === today) return t('Today');
  if (daysBetween(date, now) === 1) return t('Yesterday');
  return writeDay(date);
}

/** The time of day of a server's date text; what is none is shown as it came. */
export function timeLabel(time: string): string {
  const date = readDate(time);
  return date ? fmtTime(date) : isNone(time) ? '' : time;
}
