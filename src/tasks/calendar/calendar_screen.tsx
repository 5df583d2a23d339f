import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { formatDate, startOf } from '@/core/time/days';
import { fleetNow } from '@/core/time/fleet_clock';
import { Empty, LoadedList, LoadedView, Screen, SectionTitle, TabBar, Text } from '@/kit';
import { IconButton } from '@/kit/buttons/icon_button';

import { listTasks, type MaintenanceTask } from '../api/tasks';
import { syncTaskReminders } from '../reminders/task_reminders';
import { useKnownFleet } from '../shared/known_fleet';
import { summarizeTasks, type KnownFleet, type TaskStatus } from '../shared/metrics';
import { TasksDashboard } from './dashboard';
import { Month, writeDay } from './month';
import { calendarEntries, dueByDay, listEntries, type CalendarTab, type Entry } from './rules';
import { TaskRow } from './task_row';

const TABS = [
  { value: 'calendar', label: 'Calendar', icon: 'calendar' },
  { value: 'all', label: 'All', icon: 'list' },
  { value: 'done', label: 'Completed', icon: 'checkmark-circle' },
] as const;

const NONE: readonly MaintenanceTask[] = [];

/** The states follow from the day on which the tasks were read. */
const readTasks = async () => ({ tasks: await listTasks(), now: fleetNow() });

/** The maintenance tasks: a month with what falls due, and lists of the open and the completed ones. */
export function CalendarScreen() {
  const t = useT();
  const load = useLoad('tasks', readTasks);
  const fleet = useKnownFleet();
  const [tab, setTab] = useState<CalendarTab>('calendar');
  const [filter, setFilter] = useState<TaskStatus>();
  /** Until the user chooses, the day and the month are today's, whenever that is. */
  const [chosenDay, setChosenDay] = useState<string>();
  const [chosenMonth, setChosenMonth] = useState<Date>();
  // Taken out of one record with a default, nothing that follows from the tasks would be remembered between drawings.
  const tasks = load.data?.tasks ?? NONE;
  const now = load.data?.now;
  useReloadOnFocus(load);
  useEffect(() => {
    if (now) void syncTaskReminders(tasks);
  }, [tasks, now]);

  const day = chosenDay ?? (now && formatDate(now));
  const narrow = (status: TaskStatus | undefined) => {
    setFilter(status);
    setTab('all');
  };
  const addTask = () => navigate('TaskWizard', tab === 'calendar' ? { date: day } : undefined);
  const addFirst = () => navigate('TaskWizard', { onboarding: true, date: day });

  const frame = {
    title: t('Calendar & Tasks'),
    onRefresh: load.reload,
    refreshing: load.loading,
    scroll: false,
    actions: (
      <IconButton
        glyph="gaugefms"
        label="Service Report"
        onPress={() => Alert.alert(t('Service Report'), t('Service history — coming soon.'))}
      />
    ),
  };
  if (!now || !day || !tasks.length) {
    return (
      <Screen {...frame}>
        <LoadedView of={{ ...load, data: load.data && tasks }} empty={<FirstTask onAdd={addFirst} />} withReason />
      </Screen>
    );
  }

  const due = dueByDay(tasks, now);
  const dashboard = <TasksDashboard summary={summarizeTasks(tasks, now, fleet)} filter={filter} onFilter={narrow} />;
  const month = (
    <>
      {dashboard}
      <Month
        month={chosenMonth ?? now}
        onMonth={setChosenMonth}
        day={day}
        onDay={setChosenDay}
        today={formatDate(now)}
        due={due}
      />
      <Heading title={writeDay(startOf(day))} />
    </>
  );
  const entries =
    tab === 'calendar' ? calendarEntries(tasks, due.get(day)) : listEntries(tasks, tab, filter, now, fleet);
  const nothing = tab === 'done' ? 'No completed task.' : filter ? 'No task in this category.' : 'No task.';
  return (
    <Screen {...frame} page={tab} bar={<TabBar tabs={TABS} value={tab} onChange={setTab} />}>
      <LoadedList
        of={{ ...load, data: entries }}
        keyOf={({ key }) => key}
        renderItem={(entry) => <Row entry={entry} now={now} fleet={fleet} reading={load.reading} />}
        header={tab === 'calendar' ? month : tab === 'all' ? dashboard : undefined}
        empty={<Empty glyph="calendar" title={t(nothing)} />}
        heavy
        first={tab === 'calendar' ? 3 : undefined}
        onAdd={addTask}
      />
    </Screen>
  );
}

interface RowProps {
  entry: Entry;
  now: Date;
  fleet: KnownFleet;
  /** The tasks are being read again: a new one may not be there yet. */
  reading: boolean;
}

function Row({ entry, now, fleet, reading }: RowProps) {
  const t = useT();
  if ('task' in entry) return <TaskRow task={entry.task} now={now} fleet={fleet} />;
  if ('heading' in entry) return <Heading title={t(entry.heading)} />;
  return (
    <Text variant="small" tone="quiet" style={styles.note}>
      {reading ? `${t('Loading')}...` : t(entry.note)}
    </Text>
  );
}

const Heading = ({ title }: { title: string }) => (
  <View style={styles.heading}>
    <SectionTitle title={title} />
  </View>
);

function FirstTask({ onAdd }: { onAdd: () => void }) {
  const t = useT();
  return (
    <Empty
      glyph="calendar"
      title={t('No task yet')}
      subtitle={t('Plan your maintenance reminders and let Torvane alert you before each due date.')}
      action={t('Create my first task')}
      onAction={onAdd}
    />
  );
}

const styles = StyleSheet.create({
  heading: { marginHorizontal: 16, marginTop: 8 },
  note: { padding: 16, textAlign: 'center' },
});
