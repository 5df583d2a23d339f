/*
 * Shows a task's status, its marks and the three buttons that take it over, finish it and approve
 * it. Each press becomes a step under a key, and the same key is asked for again to show which
 * step is under way. The status picker holds on to the choice handler from the moment it was
 * opened, so a newer reading of the task can't slip in beneath a choice.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { PickerButton, PickerSheet, Pill, Text, TONES, useTones } from '@/kit';

import { ackTask, doneTask, type OrganizerTaskDetail } from '../api/work_tasks';
import { dueOf, isClosed, priorityMeta, statusMeta, TASK_STATUSES } from '../shared/work_looks';
import { moveTo, validate } from './task_writes';
import type { TaskSteps } from './use_task_steps';

type TaskStatus = (typeof TASK_STATUSES)[number];

interface TaskHeadProps {
  task: OrganizerTaskDetail;
  steps: TaskSteps;
}

/** What a task is, and the steps of its life. */
export function TaskHead({ task, steps: { step, isBusy } }: TaskHeadProps) {
  // The keys are ack, done, validate and one per status, such as move3. A key passed to step and
  // the one asked of isBusy must stay the same, or the spinner and the requested status no longer
  // show.
  const { id, acked_at, validated_at } = task;
  const closed = isClosed(task.status);
  const isTaken = Boolean(acked_at);
  // Status 3 decides only the label and look of the second button; whether it can be pressed
  // depends on isClosed.
  const isDone = task.status === 3;
  const isValidated = Boolean(validated_at);
  // moveTo and validate get the whole task as the page shows it, so that a colleague's change
  // since then can be noticed; ackTask and doneTask need the id alone. The picker is off while
  // “done” runs, since both set the status.
  return (
    <>
      <View style={styles.marks}>
        <Status
          status={statusMeta(task.status)}
          asked={TASK_STATUSES.find((status) => isBusy(`move${status.id}`))}
          disabled={isBusy('done')}
          onChoose={(status) => step(`move${status}`, () => moveTo(task, status), { change: () => ({ status }) })}
        />
        <View style={styles.pills}>
          <Marks task={task} />
        </View>
      </View>
      <View style={styles.steps}>
        <StepButton
          label={isTaken ? 'Taken over' : 'Take over'}
          glyph="checkmark-circle"
          done={isTaken}
          busy={isBusy('ack')}
          disabled={isTaken || closed}
          onPress={() => step('ack', () => ackTask(id))}
        />
        <StepButton
          label={isDone ? 'Done' : 'Mark done'}
          glyph="tnvchecked"
          done={isDone}
          busy={isBusy('done')}
          disabled={closed}
          onPress={() => step('done', () => doneTask(id))}
        />
        <StepButton
          label={isValidated ? 'Validated' : 'Validate'}
          glyph="thumbsup"
          done={isValidated}
          busy={isBusy('validate')}
          disabled={isValidated}
          onPress={() => step('validate', () => validate(task))}
        />
      </View>
    </>
  );
}

interface StatusProps {
  status: TaskStatus;
  /** The one that the server is being asked for. */
  asked: TaskStatus | undefined;
  /** Another step is changing it. */
  disabled: boolean;
  /**
   * Gets the id of the chosen status.
   */
  onChoose: (status: number) => void;
}

function Status({ status, asked, disabled, onChoose }: StatusProps) {
  const t = useT();
  /** A choice is made for the task as it was when it was opened; the page may have been read again since. */
  const [choose, setChoose] = useState<StatusProps['onChoose']>();
  // The requested status wins over the stored one until its step ends, so after a refusal the old
  // one shows again.
  const { id, label, color } = asked ?? status;
  // A state setter calls any function it is given, so onChoose is wrapped in another; passed bare,
  // it would run at once with the previous state as its status. The kept function also serves as
  // the sheet's visibility: undefined means closed.
  return (
    <>
      <PickerButton
        name={t('Status')}
        title={t(label)}
        glyph="filter1"
        accent={color}
        disabled={disabled || asked !== undefined}
        onPress={() => setChoose(() => onChoose)}
        style={[styles.status, { borderColor: color }]}
      />
      <PickerSheet
        visible={choose !== undefined}
        title={t('Status')}
        options={TASK_STATUSES.map((one) => ({ value: one.id, label: one.label }))}
        value={id}
        onSelect={(next) => choose?.(next)}
        onClose={() => setChoose(undefined)}
      />
    </>
  );
}

/**
 * The priority always has a pill; project, due date and recurrence have one only if there is
 * something to tell. An overdue date is red and filled, any other blue.
 */
function Marks({ task }: { task: OrganizerTaskDetail }) {
  const t = useT();
  const priority = priorityMeta(task.priority);
  const due = dueOf(task, t);
  return (
    <>
      <Pill title={t(priority.label)} color={priority.color} />
      {task.project_name ? <Pill title={task.project_name} color={task.project_color} /> : null}
      {due ? <Pill title={due.label} color={due.isOverdue ? TONES.red : TONES.blue} filled={due.isOverdue} /> : null}
      {task.recurrence === 'none' ? null : <Pill title={t(task.recurrence)} color={TONES.violet} glyph="retweet" />}
    </>
  );
}

interface StepButtonProps {
  label: TextKey;
  glyph: GlyphName;
  /**
   * Turns the button green, and keeps it from fading although it is disabled.
   */
  done: boolean;
  busy: boolean;
  /**
   * Blocks the press and, unless the step is done, fades the button. A busy button is blocked as
   * well, but shows a spinner and doesn't fade for that.
   */
  disabled: boolean;
  onPress: () => void;
}

/** One step of a task's life: a button until it has been taken, and then the sign of it. */
function StepButton({ label, glyph, done, busy, disabled, onPress }: StepButtonProps) {
  const t = useT();
  const { colors, tint, ink } = useTones();
  const tone = done ? ink(TONES.green) : colors.text;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(label)}
      aria-busy={busy}
      disabled={disabled || busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.step,
        {
          borderColor: done ? TONES.green : colors.border,
          backgroundColor: done ? `${TONES.green}1f` : colors.surface,
        },
        disabled && !done && styles.faint,
        pressed && styles.pressed,
      ]}
    >
      {busy ? (
        <ActivityIndicator aria-hidden size="small" color={done ? TONES.green : tint} style={styles.spinner} />
      ) : (
        <Icon name={glyph} size={16} color={tone} />
      )}
      <Text numberOfLines={2} variant="caption" weight="bold" color={tone} style={styles.label}>
        {t(label)}
      </Text>
    </Pressable>
  );
}

/**
 * The spinner is as large as the icon it replaces, 16 by 16, so the label doesn't jump when a step
 * begins or ends.
 */
const styles = StyleSheet.create({
  marks: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  status: { width: 140 },
  pills: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  steps: { flexDirection: 'row', gap: 8 },
  step: {
    flex: 1,
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    padding: 6,
    borderWidth: 1,
    borderRadius: 10,
  },
  faint: { opacity: 0.4 },
  pressed: { opacity: 0.6 },
  spinner: { width: 16, height: 16 },
  label: { textAlign: 'center' },
});
