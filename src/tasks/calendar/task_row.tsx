import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { CardButton, fmtAmount, fmtDate, Panel, Pill, RateBar, Text, useTones } from '@/kit';

import { TRIGGER, type MaintenanceTask } from '../api/tasks';
import { computeTaskMetrics, dayIn, targetOf, type KnownFleet } from '../shared/metrics';
import { TaskRing } from '../shared/task_ring';

/** One task in a list; pressed, it can be changed. */
export function TaskRow({ task, now, fleet }: { task: MaintenanceTask; now: Date; fleet: KnownFleet }) {
  const t = useT();
  const { ink } = useTones();
  const { status, label, color, completionPct, timeProgress, glyph } = computeTaskMetrics(task, now, fleet);
  const isDone = status === 'done';
  const isDated = task.dest_type === TRIGGER.DATE;
  const due = dayIn(task.date_issue);
  const facts = [
    isDated ? due && fmtDate(due) : targetOf(task),
    task.responsible,
    task.total > 0 && `${task.total}\u00a0${t('vehicle(s)')}`,
  ];
  return (
    <Panel style={styles.place}>
      <View style={[styles.edge, { backgroundColor: color }]} />
      <CardButton onPress={() => navigate('TaskEdit', { task })}>
        <View style={styles.row}>
          <View aria-hidden>
            <TaskRing
              label="Completion"
              rate={completionPct}
              color={color}
              glyph={isDone ? 'checkmark-circle' : glyph}
            />
          </View>
          <View style={styles.texts}>
            <Text numberOfLines={1} weight="bold" style={isDone && styles.done}>
              {task.schedule_name || t('Untitled task')}
            </Text>
            <Text numberOfLines={2} variant="caption" tone="quiet">
              {facts.filter(Boolean).join('  •  ')}
            </Text>
            <View style={styles.state}>
              <View aria-hidden style={styles.time}>
                {isDated && timeProgress !== undefined ? (
                  <RateBar label="Time to deadline" rate={timeProgress * 100} color={color} height={5} />
                ) : null}
              </View>
              {!isDone && completionPct > 0 ? (
                <Text variant="caption" weight="bold" color={ink(color)}>
                  {`${fmtAmount(completionPct, { decimals: [0, 1] })}%`}
                </Text>
              ) : null}
              <Pill title={isDone ? t('Done') : label} color={color} glyph={isDated ? 'clock' : undefined} />
            </View>
          </View>
        </View>
      </CardButton>
    </Panel>
  );
}

const styles = StyleSheet.create({
  place: { marginHorizontal: 12, marginTop: 10 },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 4 },
  texts: { flex: 1, minWidth: 0, gap: 3 },
  done: { textDecorationLine: 'line-through' },
  state: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  time: { flex: 1 },
});
