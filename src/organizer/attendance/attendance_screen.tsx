import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { formatDate } from '@/core/time/days';
import { CardText, Empty, fmtDate, fmtDateTime, ListPage, RecordCard } from '@/kit';

import { listAttendance, listWorkers, type AttendancePunch } from '../api/attendance';
import { placeOf, punchLook } from './punches';
import { NewPunch } from './new_punch';

/** A screen that stays open overnight shows the new day with its next load. */
async function readToday() {
  const now = new Date();
  const day = formatDate(now);
  return { date: fmtDate(now), punches: await listAttendance(day, day) };
}

/** Who has come and gone today; a punch can be entered by hand. */
export function AttendanceScreen() {
  const t = useT();
  const loaded = useLoad('punches', readToday);
  const workers = useLoad('workers', listWorkers);
  const [isAdding, setAdding] = useState(false);
  const { data } = loaded;
  const reload = () => {
    loaded.reload();
    workers.reloadQuietly();
  };
  return (
    <ListPage
      title={t('Attendance')}
      figures={[
        { label: 'Date', value: data?.date ?? '—' },
        { label: 'punches', value: data?.punches.length ?? 0 },
      ]}
      of={{ ...loaded, data: data?.punches, reload }}
      renderCard={(punch) => <PunchCard punch={punch} />}
      empty={<Empty glyph="clock" title={t('No punch for this date.')} />}
      onAdd={() => setAdding(true)}
    >
      <NewPunch isOpen={isAdding} workers={workers} onSent={loaded.reloadQuietly} onClose={() => setAdding(false)} />
    </ListPage>
  );
}

function PunchCard({ punch }: { punch: AttendancePunch }) {
  const t = useT();
  const { fullname, io_type, punch_time, source } = punch;
  const look = punchLook(io_type);
  return (
    <RecordCard
      title={fullname || '—'}
      subtitle={[fmtDateTime(punch_time), source].filter(Boolean).join(' · ')}
      sign={look}
      pill={io_type ? { title: t(io_type), color: look.color } : undefined}
    >
      <CardText lines={2}>{placeOf(punch)}</CardText>
    </RecordCard>
  );
}
