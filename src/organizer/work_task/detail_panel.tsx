/*
 * Shows the detail tab of a task: description, progress, assignees, dates and subtasks. It keeps
 * no state of its own. Progress is written through the steps handed in, whose busy keys also tell
 * which value is being asked for, and opening a subtask is left to the caller.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, fmtDateTime, InfoRow, ListRow, Panel, Pill, RateBar, Text, TONES, useTones } from '@/kit';
import { Segments } from '@/kit/fields/choices';
import { Avatar } from '@/kit/widgets';

import type { OrganizerTaskDetail, Subtask } from '../api/work_tasks';
import { isClosed, statusMeta } from '../shared/work_looks';
import { bringTo } from './task_writes';
import type { TaskSteps } from './use_task_steps';

/**
 * A progress between the quarters, such as 40, equals none of these options.
 */
const QUARTERS = [0, 25, 50, 75, 100].map((value) => ({ value, name: `${value}%` }));

interface DetailPanelProps {
  task: OrganizerTaskDetail;
  /**
   * The same object serves the head and the other tabs, so a step begun there counts as busy here
   * too.
   */
  steps: TaskSteps;
  onOpen: (subtask: Subtask) => void;
}

/**
 * Stored and requested progress are kept apart: title and bar show what was read, the segments
 * prefer what is being sent. With 0 stored and 50 on its way, the title says 0% while 50% is
 * selected. A closed task has no segments at all. An SLA or reminder of 0 is written as a dash.
 */
export function DetailPanel({ task, steps, onOpen }: DetailPanelProps) {
  const t = useT();
  const { fill } = useTones();
  const { id, progress, subtasks } = task;
  // Each quarter runs under its own key, p0 to p100, so the busy key gives back the chosen value.
  // Once no key is busy, the selection falls back to the stored progress, which also undoes a
  // refused choice.
  const asked = QUARTERS.find(({ value }) => steps.isBusy(`p${value}`));
  return (
    <>
      {task.description ? <Text selectable>{task.description}</Text> : null}

      <Block title={`${t('Progress')} — ${progress}%`}>
        <RateBar label="Progress" rate={progress} color={statusMeta(task.status).color} />
        {isClosed(task.status) ? null : (
          <Segments
            options={QUARTERS}
            value={asked?.value ?? progress}
            onChange={(value) =>
              steps.step(`p${value}`, () => bringTo(id, value), { change: () => ({ progress: value }) })
            }
          />
        )}
      </Block>

      <Block title={t('Assignees')}>
        {task.assignees.length ? null : (
          <Text variant="caption" tone="quiet">
            {t('Nobody assigned')}
          </Text>
        )}
        {task.assignees.map((one) => (
          <View key={one.id} style={styles.person}>
            <Avatar name={one.fullname} size={28} color={fill} />
            <Text numberOfLines={1} style={styles.name}>
              {one.fullname}
            </Text>
            {one.done ? (
              <View>
                <Pill title={t('Done')} color={TONES.green} />
              </View>
            ) : null}
          </View>
        ))}
      </Block>

      <Panel>
        <View style={styles.facts}>
          <InfoRow label="Created" value={fmtDateTime(task.created)} />
          <InfoRow label="Start date" value={fmtDateTime(task.start_date)} />
          <InfoRow label="Due date" value={fmtDateTime(task.due_date)} />
          <InfoRow
            label="Taken over"
            value={fmtDateTime(task.acked_at)}
            color={task.acked_at ? TONES.blue : undefined}
          />
          <InfoRow label="Completed" value={fmtDateTime(task.completed)} />
          <InfoRow
            label="Validated"
            value={fmtDateTime(task.validated_at)}
            color={task.validated_at ? TONES.green : undefined}
          />
          <InfoRow label="SLA (hours)" value={task.sla_hours || '—'} />
          <InfoRow label="Reminder (min)" value={task.reminder_min || '—'} />
          <InfoRow label="Tags" value={task.tags} />
        </View>
      </Panel>

      {subtasks.length ? (
        <Block title={t('Subtasks')}>
          <View style={styles.subtasks}>
            {subtasks.map((subtask) => (
              <ListRow
                key={subtask.id}
                left={<View style={[styles.dot, { backgroundColor: statusMeta(subtask.status).color }]} />}
                title={subtask.title}
                subtitle={t(statusMeta(subtask.status).label)}
                detail={`${subtask.progress}%`}
                onPress={() => onOpen(subtask)}
              />
            ))}
          </View>
        </Block>
      ) : null}
    </>
  );
}

/**
 * Without minWidth 0 and the flex, a long name could push the “Done” pill out of its row instead
 * of being cut. The negative margins of the subtasks let their rows reach 14 further out than the
 * block's other content.
 */
const styles = StyleSheet.create({
  person: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1, minWidth: 0 },
  // The line above the first one lies under the panel's own.
  facts: { marginHorizontal: 14, marginTop: -1 },
  subtasks: { marginHorizontal: -14, marginBottom: -14 },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
