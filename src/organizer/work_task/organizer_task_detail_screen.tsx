import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { Empty, IconButton, LoadedView, Screen, TabBar, Text, useAskBeforeLeaving, useTones } from '@/kit';
import { withoutSent } from '@/kit/conversation/without_sent';

import { deleteTask, getTask } from '../api/work_tasks';
import { DetailPanel } from './detail_panel';
import { MailComposer } from './mail_composer';
import { TaskHead } from './task_head';
import { useTaskSteps } from './use_task_steps';
import { ChecklistPanel, CommentBar, CommentsPanel, HistoryPanel } from './written_panels';

type Tab = 'detail' | 'checklist' | 'comments' | 'activity';

const NOTHING_TYPED = { checklist: '', comments: '' };

/** One job of the back office: its life is run here. */
export function OrganizerTaskDetailScreen({ route, navigation }: ScreenProps<'OrganizerTaskDetail'>) {
  const t = useT();
  const { error } = useTones();
  const { id, title } = route.params;
  const loaded = useLoad(id, () => getTask(id));
  useReloadOnFocus(loaded);
  const steps = useTaskSteps(loaded);
  const [tab, setTab] = useState<Tab>('detail');
  const [typed, setTyped] = useState(NOTHING_TYPED);
  const [isMailing, setMailing] = useState(false);
  useAskBeforeLeaving(Boolean(typed.checklist.trim() || typed.comments.trim()));

  const task = loaded.data;
  const called = task?.title ?? title;
  const entry = (name: keyof typeof NOTHING_TYPED) => ({
    typed: typed[name],
    onType: (text: string) => setTyped((all) => ({ ...all, [name]: text })),
    onSent: (text: string) => setTyped((all) => ({ ...all, [name]: withoutSent(all[name], text) })),
  });
  const counted = (label: string, count = 0) => (count ? `${t(label)} (${count})` : label);
  const remove = () =>
    steps.step('delete', () => deleteTask(id), {
      ask: { title: t('Delete'), text: t('Delete this task?'), accept: t('Delete'), danger: true },
      about: task?.title,
      done: () => setTyped(NOTHING_TYPED),
      back: true,
    });

  return (
    <Screen
      title={t('Task')}
      subtitle={task?.client_name}
      align="start"
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
      footer={task && tab === 'comments' && <CommentBar task={task} steps={steps} {...entry('comments')} />}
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
                  { value: 'checklist', label: counted('Checklist', shown.check_total) },
                  { value: 'comments', label: counted('Comments', shown.comment_count) },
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
            {tab === 'checklist' && <ChecklistPanel task={shown} steps={steps} {...entry('checklist')} />}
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

const styles = StyleSheet.create({ tabs: { marginHorizontal: -16 } });
