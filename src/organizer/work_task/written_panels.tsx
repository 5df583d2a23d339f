/** What is written about a task: its checklist, its comments and its history. */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { CheckBox, fmtDateTime, FormField, IconButton, InnerText, Panel, Text, useTones } from '@/kit';
import { MessageBar } from '@/kit/conversation/message_bar';
import type { Outgoing } from '@/kit/conversation/outgoing';
import { Avatar } from '@/kit/widgets';

import { addCheckItem, addComment, type OrganizerTaskDetail } from '../api/work_tasks';
import { removePart, tick } from './task_writes';
import type { TaskSteps } from './use_task_steps';

interface PanelProps {
  task: OrganizerTaskDetail;
  steps: TaskSteps;
  /** What is being typed here. */
  outgoing: Outgoing;
}

export function ChecklistPanel({ task, steps: { step, isBusy }, outgoing }: PanelProps) {
  const t = useT();
  const { text: label, field } = outgoing;
  const add = () => {
    if (label)
      step('check', () => addCheckItem(task.id, label), {
        unreachable: MAY_EXIST,
        done: outgoing.send(),
      });
  };
  return (
    <>
      <FormField
        {...field}
        placeholder={t('New checklist item')}
        autoCapitalize="sentences"
        submitBehavior="submit"
        onSubmit={add}
        right={<IconButton glyph="tnvadd" label="Add" onPress={add} disabled={!label} busy={isBusy('check')} />}
      />
      {task.checklist.length ? (
        <Panel style={styles.rows}>
          {task.checklist.map((item) => (
            <View key={item.id} style={styles.item}>
              <View style={styles.grow}>
                <CheckBox
                  title={item.label}
                  value={item.done}
                  crossed
                  disabled={isBusy(`k${item.id}`)}
                  onChange={(done) =>
                    step(`k${item.id}`, () => tick(task.id, item.id, done), {
                      change: ({ checklist }) => ({
                        checklist: checklist.map((one) => (one.id === item.id ? { ...one, done } : one)),
                      }),
                    })
                  }
                />
              </View>
              <DeleteButton
                what={item.label}
                busy={isBusy(`kd${item.id}`)}
                onPress={() =>
                  step(`kd${item.id}`, () => removePart(task.id, 'checklist', item.id), {
                    change: ({ checklist }) => ({ checklist: checklist.filter(({ id }) => id !== item.id) }),
                  })
                }
              />
            </View>
          ))}
        </Panel>
      ) : (
        <Nothing text={t('No checklist item')} />
      )}
    </>
  );
}

/** The footer of the comments: in reach above the keyboard, however many there are. */
export function CommentBar({ task, steps: { step, isBusy }, outgoing }: PanelProps) {
  const t = useT();
  const { text: content, field } = outgoing;
  const send = () =>
    step('comment', () => addComment(task.id, content), {
      unreachable: MAY_EXIST,
      done: outgoing.send(),
    });
  return (
    <MessageBar
      {...field}
      placeholder={t('Write a comment...')}
      onSend={content ? send : undefined}
      sending={isBusy('comment')}
    />
  );
}

export function CommentsPanel({ task, steps: { step, isBusy } }: Pick<PanelProps, 'task' | 'steps'>) {
  const t = useT();
  const { fill } = useTones();
  return (
    <>
      {task.comments.length ? null : <Nothing text={t('No comment')} />}
      {task.comments.map((comment) => (
        <Panel key={comment.id} style={styles.comment}>
          <View style={styles.author}>
            <Avatar name={comment.employee} size={30} color={fill} />
            <View style={styles.grow}>
              <Text numberOfLines={1} weight="bold">
                {comment.employee || '—'}
              </Text>
              <Text variant="caption" tone="quiet">
                {fmtDateTime(comment.created)}
              </Text>
            </View>
            <DeleteButton
              what={comment.content}
              busy={isBusy(`cd${comment.id}`)}
              onPress={() =>
                step(`cd${comment.id}`, () => removePart(task.id, 'comments', comment.id), {
                  change: ({ comments }) => ({ comments: comments.filter(({ id }) => id !== comment.id) }),
                })
              }
            />
          </View>
          <Text selectable>{comment.content}</Text>
        </Panel>
      ))}
    </>
  );
}

export function HistoryPanel({ task }: Pick<PanelProps, 'task'>) {
  const t = useT();
  const { tint } = useTones();
  if (!task.activity.length) return <Nothing text={t('No activity')} />;
  return (
    <Panel style={styles.rows}>
      {task.activity.map(({ id, employee, action, detail, created }) => (
        <View key={id} style={styles.event}>
          <View style={[styles.dot, { backgroundColor: tint }]} />
          <View style={styles.grow}>
            <Text variant="small">
              {/* What the server did by itself has no author. */}
              {employee ? <InnerText weight="bold">{`${employee} · `}</InnerText> : null}
              {t(action)}
            </Text>
            {detail ? (
              <Text numberOfLines={2} variant="caption" tone="quiet">
                {detail}
              </Text>
            ) : null}
            <Text variant="note" tone="quiet">
              {fmtDateTime(created)}
            </Text>
          </View>
        </View>
      ))}
    </Panel>
  );
}

function DeleteButton({ what, busy, onPress }: { what: string; busy: boolean; onPress: () => void }) {
  const t = useT();
  const { error } = useTones();
  return (
    <IconButton
      glyph="tnvdelete"
      name={`${t('Delete')}: ${what}`}
      size={16}
      color={error}
      disabled={busy}
      onPress={onPress}
    />
  );
}

function Nothing({ text }: { text: string }) {
  return (
    <Text variant="small" tone="quiet" style={styles.nothing}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  grow: { flex: 1, minWidth: 0 },
  rows: { paddingHorizontal: 12, paddingVertical: 4 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  comment: { padding: 12, gap: 8 },
  author: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  event: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, paddingVertical: 8 },
  dot: { width: 8, height: 8, borderRadius: 4, marginTop: 5 },
  nothing: { textAlign: 'center', padding: 24 },
});
