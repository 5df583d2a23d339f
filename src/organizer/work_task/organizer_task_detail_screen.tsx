/*
 * Runs one task's page: it loads the task by id, reads it again at intervals and hands the result
 * to the head and to the chosen tab. All writes on the task go through one shared set of steps, so
 * each part can tell what is under way. Unsent text for comments and checklist is held at this
 * level, outside the tabs that show it. Deleting and mailing start from the icons at the top,
 * which appear once there is a task.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type Called, type TextKey } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { agreeToEffects } from '@/core/state/effects';
import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';
import { firstRead } from '@/core/state/soon';
import type { Agree } from '@/core/state/write';
import { Empty, IconButton, LoadedView, Screen, TabBar, Text, useAskBeforeLeaving, useTones } from '@/kit';
import { useOutgoing } from '@/kit/conversation/outgoing';

import { getTask } from '../api/work_tasks';
import { DetailPanel } from './detail_panel';
import { MailComposer } from './mail_composer';
import { TaskHead } from './task_head';
import { removeTask } from './task_writes';
import { useTaskSteps } from './use_task_steps';
import { ChecklistPanel, CommentBar, CommentsPanel, HistoryPanel } from './written_panels';

/**
 * Five minutes in milliseconds.
 */
const EVERY = 300_000;

type Tab = 'detail' | 'checklist' | 'comments' | 'activity';

/** One job of the back office: its life is run here. */
export function OrganizerTaskDetailScreen({ route, navigation }: ScreenProps<'OrganizerTaskDetail'>) {
  const t = useT();
  const { error } = useTones();
  const { id, title } = route.params;
  const loaded = useLoad(id, () => getTask(id));
  // What is being typed belongs to none of what is read.
  usePoll(loaded, EVERY);
  const steps = useTaskSteps(loaded);
  const [tab, setTab] = useState<Tab>('detail');
  const [isMailing, setMailing] = useState(false);
  const task = loaded.data;
  // Kept here and not in the panels: a panel is unmounted when the tab changes, and what was typed
  // in it would go with it.
  const comment = useOutgoing(task?.comments, ({ content }) => content);
  const item = useOutgoing(task?.checklist, ({ label }) => label);
  useAskBeforeLeaving(Boolean(comment.text || item.text));

  // The title from the route heads the page until the task is read, and also when it can't be.
  const called = task?.title ?? title;
  // A count of 0 or none leaves the bare label, while 2 gives “Comments (2)”. With a number the
  // text is translated here and passed as a name, since it is no longer a key.
  const counted = (label: TextKey, count = 0): Called => (count ? { name: `${t(label)} (${count})` } : { label });
  // The question is put in one of two ways. If the page shows no subtasks, it goes along as ask;
  // if it shows some, ask is left out and send puts the question together with their names, read
  // afresh.
  const remove = () => {
    const question = { title: t('Delete'), text: t('Delete this task?'), accept: t('Delete'), danger: true };
    const shown = task?.subtasks ?? [];
    const send = async (agree: Agree) => {
      // Colleagues may have added some since this page was opened.
      const now = (await firstRead(getTask(id)))?.subtasks ?? [];
      // If the fresh read yields no task or no subtasks, those on the page are named.
      const names = (now.length ? now : shown).map((subtask) => subtask.title);
      const says = `${t('Its subtasks are deleted too')} (${names.length})`;
      await removeTask(id, await agreeToEffects(agree, question, [{ says, names }]));
    };
    steps.step('delete', send, {
      ask: shown.length ? undefined : question,
      about: task?.title,
      // Unsent text is dropped with the task; otherwise useAskBeforeLeaving would still have
      // something to ask about when the page is left.
      done() {
        comment.clear();
        item.clear();
      },
      back: true,
    });
  };

  // A subtask is opened with push, which puts another page of this same route on top, so that
  // going back leads to the parent task. After a mail the task is read again quietly, because its
  // history may have grown.
  return (
    <Screen
      title={t('Task')}
      subtitle={task?.client_name}
      align="start"
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
      footer={task && tab === 'comments' && <CommentBar task={task} steps={steps} outgoing={comment} />}
      actions={
        task && (
          <>
            <IconButton glyph="pencil" label="Edit" onPress={() => navigation.navigate('OrganizerTaskEdit', { id })} />
            <IconButton glyph="mmail" label="Send email" onPress={() => setMailing(true)} />
            <IconButton glyph="tnvdelete" label="Delete" color={error} busy={steps.isBusy('delete')} onPress={remove} />
          </>
        )
      }
    >
      {called ? (
        <Text accessibilityRole="header" variant="heading" weight="bold">
          {called}
        </Text>
      ) : null}
      <LoadedView
        of={loaded}
        withReason
        empty={<Empty glyph="ticket" title={t('Task not found')} subtitle={t('It may have been deleted.')} />}
      >
        {(shown) => (
          <>
            <TaskHead task={shown} steps={steps} />
            <View style={styles.tabs}>
              <TabBar<Tab>
                value={tab}
                onChange={setTab}
                size="sm"
                tabs={[
                  { value: 'detail', label: 'Detail' },
                  { value: 'checklist', ...counted('Checklist', shown.check_total) },
                  { value: 'comments', ...counted('Comments', shown.comment_count) },
                  { value: 'activity', label: 'History' },
                ]}
              />
            </View>
            {tab === 'detail' && (
              <DetailPanel
                task={shown}
                steps={steps}
                onOpen={(subtask) => navigation.push('OrganizerTaskDetail', { id: subtask.id, title: subtask.title })}
              />
            )}
            {tab === 'checklist' && <ChecklistPanel task={shown} steps={steps} outgoing={item} />}
            {tab === 'comments' && <CommentsPanel task={shown} steps={steps} />}
            {tab === 'activity' && <HistoryPanel task={shown} />}
            {isMailing && (
              <MailComposer task={shown} onEnded={loaded.reloadQuietly} onClose={() => setMailing(false)} />
            )}
          </>
        )}
      </LoadedView>
    </Screen>
  );
}

/**
 * Lets the tab bar reach 16 further out on both sides than the content around it.
 */
const styles = StyleSheet.create({ tabs: { marginHorizontal: -16 } });
