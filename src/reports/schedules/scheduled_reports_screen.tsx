import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { changeRecord, removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Empty, LoadedList, Screen } from '@/kit';

import {
  deleteScheduledReport,
  listScheduledReports,
  saveScheduledReport,
  type ScheduledReport,
} from '../api/schedules';
import { ScheduleCard } from './schedule_card';

export function ScheduledReportsScreen() {
  const t = useT();
  const list = useLoad('schedules', listScheduledReports);
  const { write, running } = useWrite({ parallel: true });
  const title = t('Scheduled reports');

  const listed = async (id: number) => (await listScheduledReports()).find((row) => row.id === id);

  function toggle(schedule: ScheduledReport) {
    const { id, name } = schedule;
    const active = schedule.active ? 0 : 1;
    const store = () =>
      changeRecord<ScheduledReport>({
        of: id,
        was: schedule,
        edited: { ...schedule, active },
        read: () => listed(id),
        // Its recipients, too, are those of this moment.
        send: (_, now) => saveScheduledReport({ ...now.listed, active }),
      });
    write(store, {
      key: String(id),
      about: name,
      title,
      refused: 'Update failed.',
      ended: list.reloadQuietly,
      done: () => list.change((rows) => rows.map((row) => (row.id === id ? { ...row, active } : row))),
    });
  }

  function remove({ id, name }: ScheduledReport) {
    const question = `${t('Delete this scheduled report?')}\n\n${name}`;
    const find = () => listed(id);
    write(() => removeRecord(() => deleteScheduledReport(id), find), {
      ask: { title: t('Delete'), text: question, accept: t('Delete'), danger: true },
      key: String(id),
      about: name,
      title,
      refused: 'Delete failed.',
      ended: list.reloadQuietly,
      done: () => list.change((rows) => rows.filter((row) => row.id !== id)),
    });
  }

  return (
    <Screen title={title} count={list.data?.length} scroll={false} onRefresh={list.reload} refreshing={list.loading}>
      <LoadedList
        of={list}
        withReason
        keyOf={({ id }) => id}
        renderItem={(schedule) => (
          <ScheduleCard
            schedule={schedule}
            busy={running.includes(String(schedule.id))}
            onToggle={() => toggle(schedule)}
            onDelete={() => remove(schedule)}
          />
        )}
        empty={
          <Empty
            glyph="mail_report"
            title={t('No scheduled report yet. Open a report, then tap "Schedule by email".')}
          />
        }
      />
    </Screen>
  );
}
