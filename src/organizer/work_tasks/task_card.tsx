/*
 * Draws one task as a card that can be pressed, from its title and status down to a row of small
 * marks. What a task lacks is left out, so a card with little data stays short. Colours and texts
 * for status, priority and due time come from the shared helpers, and the faces of the assignees
 * are drawn by a component of their own.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CardButton, Fact, Panel, Pill, RateBar, Text, TONES, useTones } from '@/kit';
import { Avatar } from '@/kit/widgets';

import type { OrganizerTask, TaskAssignee } from '../api/work_tasks';
import { dueOf, isClosed, priorityMeta, statusMeta } from '../shared/work_looks';

interface TaskCardProps {
  task: OrganizerTask;
  onPress: () => void;
}

export function TaskCard({ task, onPress }: TaskCardProps) {
  const t = useT();
  // A closed task is faded as a whole, and its status pill is no longer filled.
  const closed = isClosed(task.status);
  const status = statusMeta(task.status);
  // May be empty, as for a task without a due time; the label and the red strip are then both left
  // out.
  const due = dueOf(task, t);
  // Late, and acked_at is not set. Once it is set the strip goes, but the label stays in the error
  // tone while the task is late.
  const isForgotten = due?.isOverdue && !task.acked_at;
  // The parts that may be missing use `? … : null` and not `&&`: a count of 0 would otherwise be
  // rendered as bare text outside a Text, which React Native refuses. The progress bar appears
  // from above 0 to below 100, so neither an untouched nor a complete task has one. The checklist
  // goes by its total, so 0/5 is shown and 0/0 is not.
  return (
    <Panel style={closed && styles.closed}>
      {isForgotten ? <View style={styles.forgotten} /> : null}
      <CardButton onPress={onPress}>
        <View style={styles.head}>
          <View style={[styles.priority, { backgroundColor: priorityMeta(task.priority).color }]} />
          <View style={styles.titles}>
            <Text numberOfLines={2} weight="bold">
              {task.title}
            </Text>
            {task.client_name ? (
              <Text numberOfLines={1} variant="caption" tone="quiet">
                {task.client_name}
              </Text>
            ) : null}
          </View>
          <View>
            <Pill title={t(status.label)} color={status.color} filled={!closed} />
          </View>
        </View>
        {task.progress > 0 && task.progress < 100 ? (
          <RateBar label="Progress" rate={task.progress} color={status.color} height={4} />
        ) : null}
        <View style={styles.marks}>
          {task.project_name ? (
            <View>
              <Pill title={task.project_name} color={task.project_color} />
            </View>
          ) : null}
          {task.check_total ? (
            <Fact glyph="tnvchecked" label="Checklist" text={`${task.check_done}/${task.check_total}`} />
          ) : null}
          {task.comment_count ? <Fact glyph="bubble" label="Comments" text={task.comment_count} /> : null}
          {task.sub_total ? <Fact glyph="list" label="Subtasks" text={task.sub_total} /> : null}
          {task.assignees.length ? <Faces of={task.assignees} /> : null}
          {due ? (
            <Text
              variant="caption"
              weight={due.isOverdue ? 'heavy' : undefined}
              tone={due.isOverdue ? 'error' : 'quiet'}
              style={styles.due}
            >
              {due.label}
            </Text>
          ) : null}
        </View>
      </CardButton>
    </Panel>
  );
}

/**
 * The number of faces drawn before the rest is summed up as a number.
 */
const MOST_FACES = 4;

/**
 * To a screen reader the row is one image whose label names all assignees, including those behind
 * the "+2" that six of them give.
 */
function Faces({ of }: { of: readonly TaskAssignee[] }) {
  const { colors, fill } = useTones();
  // Zero or negative when everyone fits; the number is then left out, and slice simply gives them
  // all.
  const others = of.length - MOST_FACES;
  return (
    <View accessible role="img" accessibilityLabel={of.map(({ fullname }) => fullname).join(', ')} style={styles.faces}>
      {of.slice(0, MOST_FACES).map(({ id, fullname }, place) => (
        <View key={id} style={[styles.face, { borderColor: colors.surface }, place > 0 && styles.overlapping]}>
          <Avatar name={fullname} size={24} color={fill} />
        </View>
      ))}
      {others > 0 ? (
        <Text variant="caption" weight="semibold" tone="quiet" style={styles.others}>
          {`+${others}`}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * The strip is positioned absolutely, so it does not push the content aside when it appears. A
 * face is 24 wide with a border of 2 on either side, 28 in all, which makes the radius of 14 a
 * circle; overlapping by 6, each further face adds 22. The automatic margin moves the due time to
 * the far end of its line.
 */
const styles = StyleSheet.create({
  closed: { opacity: 0.62 },
  forgotten: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 3, backgroundColor: TONES.red },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  priority: { width: 4, minHeight: 20, alignSelf: 'stretch', borderRadius: 2 },
  titles: { flex: 1, minWidth: 0, gap: 2 },
  marks: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10, rowGap: 6 },
  due: { marginLeft: 'auto' },
  faces: { flexDirection: 'row', alignItems: 'center' },
  face: { borderWidth: 2, borderRadius: 14 },
  overlapping: { marginLeft: -6 },
  others: { marginLeft: 4 },
});
