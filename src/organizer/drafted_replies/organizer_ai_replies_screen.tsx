/*
 * Lists the drafted replies as cards, with two counts above them, and opens the pressed one for
 * review. Cards and counts draw on the same loaded list, which is loaded again on focus. The
 * review reports back in three ways: a reply that was sent or rejected is filtered out of the list
 * at once, an ended request sets off a quiet reload, and closing clears the state that holds the
 * pressed draft.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { CardText, Empty, Fact, IconButton, ListPage, Pill, Pills, RecordCard, TONES } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import { listAiDrafts, type OrganizerAiDraft } from '../api/work_mail';
import { ORG_ACCENT } from '../kit';
import { priorityMeta } from '../shared/work_looks';
import { DraftReview } from './draft_review';

const FAVOURITE = screenFav('OrganizerAiReplies', { label: 'AI Replies', glyph: 'mmail', color: ORG_ACCENT });

/**
 * From this priority up a reply is urgent: priorities 1, 2 and 3 make the count 2. The same limit
 * decides whether the pill on a card is filled.
 */
const HIGH = 2;

/** The replies that the server has drafted, until somebody has looked them over. */
export function OrganizerAiRepliesScreen({ navigation }: ScreenProps<'OrganizerAiReplies'>) {
  const t = useT();
  const loaded = useLoad('drafts', listAiDrafts);
  useReloadOnFocus(loaded);
  // The row as it was pressed. A reload neither replaces it nor closes the review, even when the
  // row has left the list.
  const [opened, setOpened] = useState<OrganizerAiDraft>();
  // Until the first load has ended there is no data, and both counts show 0.
  const drafts = loaded.data ?? [];

  return (
    <ListPage
      title={t('AI Replies')}
      favourite={FAVOURITE}
      actions={<IconButton glyph="mail" label="Mailboxes" onPress={() => navigation.navigate('OrganizerMailboxes')} />}
      figures={[
        { label: 'Pending', value: drafts.length, color: ORG_ACCENT },
        { label: 'Urgent', value: drafts.filter(({ priority }) => priority >= HIGH).length, color: TONES.red },
      ]}
      of={loaded}
      renderCard={(draft) => <DraftCard draft={draft} onPress={() => setOpened(draft)} />}
      empty={
        <Empty
          glyph="mmail"
          title={t('No pending reply')}
          subtitle={t('Replies drafted by the assistant will show up here for review.')}
        />
      }
    >
      {opened && (
        <DraftReview
          draft={opened}
          onDealtWith={() => loaded.change((all) => all.filter(({ id }) => id !== opened.id))}
          onEnded={loaded.reloadQuietly}
          onClose={() => setOpened(undefined)}
        />
      )}
    </ListPage>
  );
}

/**
 * Excerpt and task are left out when they are empty, while a missing subject gets a substitute,
 * since the card needs a title.
 */
function DraftCard({ draft, onPress }: { draft: OrganizerAiDraft; onPress: () => void }) {
  const t = useT();
  const { subject, to_email, priority, body_excerpt, task_title } = draft;
  const { label, color } = priorityMeta(priority);
  return (
    <RecordCard
      title={subject || t('(no subject)')}
      subtitle={to_email}
      sign={{ glyph: 'mmail', color: ORG_ACCENT }}
      onPress={onPress}
    >
      {body_excerpt ? <CardText lines={3}>{body_excerpt}</CardText> : null}
      <Pills>
        <Pill title={t(label)} color={color} filled={priority >= HIGH} />
        {task_title ? <Fact glyph="ticket" text={task_title} label="Task" /> : null}
      </Pills>
    </RecordCard>
  );
}
