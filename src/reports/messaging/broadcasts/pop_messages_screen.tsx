import { useState } from 'react';

import { useT } from '@/core/i18n';
import { whileCurrent } from '@/core/state/current';
import { useLoad } from '@/core/state/load';
import { ChipRow, Empty, ListPage, TONES, useRecordsIn } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';
import { htmlToText } from '@/kit/values/html_text';

import { deletePopMessage, listPopMessages, markPopMessageRead } from '../../api/pop_messages';
import { MSG_COLORS, MSG_GLYPHS } from '../../kit';
import { MessageCard, type ShownMessage } from './message_card';

const QUOTED_LENGTH = 120;

const listShown = async (): Promise<ShownMessage[]> =>
  (await listPopMessages()).map((message) => ({ ...message, text: htmlToText(message.content) }));

export function PopMessagesScreen() {
  const t = useT();
  const title = t('Broadcast messages');
  const loaded = useLoad(0, listShown);
  const { askToDelete } = useRecordsIn(loaded, {
    title,
    question: t('Delete the message'),
    reread: listShown,
    remove: deletePopMessage,
    called: ({ text }) => text.slice(0, QUOTED_LENGTH),
  });
  const [onlyUnread, setOnlyUnread] = useState(false);
  const [expanded, setExpanded] = useState<number>();
  const messages = loaded.data ?? [];
  const unread = messages.filter(({ readed_date }) => !readed_date).length;
  // Opening a message marks it as read, and it must not vanish under the eyes of who reads it.
  const rows = onlyUnread ? messages.filter(({ id, readed_date }) => !readed_date || id === expanded) : messages;

  const markRead = async (id: number) => {
    const current = whileCurrent();
    await markPopMessageRead(id);
    if (!current()) return;
    const readed_date = new Date().toISOString();
    loaded.change((all) => all.map((message) => (message.id === id ? { ...message, readed_date } : message)));
  };
  const toggle = ({ id, readed_date }: ShownMessage) => {
    setExpanded(id === expanded ? undefined : id);
    // After a failure it stays unread, and the next press tries again.
    if (!readed_date) markRead(id).catch(() => undefined);
  };
  const counted = (label: string, count: number) => (loaded.data ? `${label} (${count})` : label);
  const filters = [
    { value: false, name: counted(t('All'), messages.length) },
    { value: true, name: counted(t('Unread'), unread) },
  ];
  return (
    <ListPage
      favourite={makeFav('PopMessages')}
      title={title}
      subtitle={() => (unread ? `${unread} ${t('unread')}` : t('All read'))}
      figures={[
        { label: 'Messages', value: messages.length, color: MSG_COLORS.popmessages },
        { label: 'Unread', value: unread, color: unread ? TONES.amber : undefined },
      ]}
      of={loaded}
      filter={{
        rows,
        chips: <ChipRow options={filters} value={onlyUnread} onChange={setOnlyUnread} />,
        chosen: String(onlyUnread),
      }}
      placeholder={t('Search in the messages...')}
      searched={({ text }) => [text]}
      renderCard={(message) => (
        <MessageCard
          message={message}
          expanded={message.id === expanded}
          onPress={() => toggle(message)}
          onDelete={() => askToDelete(message)}
        />
      )}
      empty={
        <Empty
          glyph={MSG_GLYPHS.popmessages}
          title={t('No message')}
          subtitle={t('Announcements sent by the platform appear here.')}
        />
      }
    />
  );
}
