import { useState } from 'react';

import { useT } from '@/core/i18n';
import { usePages } from '@/core/state/pages';
import { today } from '@/core/time/days';
import { useEachSecond } from '@/core/time/each_second';
import { CardText, countOf, Empty, fmtDateTime, fmtDay, ListPage, RecordCard } from '@/kit';

import { listPunches, listWorkers, PUNCH_PAGES, WORKER_PAGES, type AttendancePunch } from '../api/attendance';
import { placeOf, punchLook } from './punches';
import { NewPunch } from './new_punch';

/** Who has come and gone today; a punch can be entered by hand. */
export function AttendanceScreen() {
  const t = useT();
  const day = useEachSecond(today);
  const punches = usePages(['punches', day], (asked) => listPunches(day, asked), PUNCH_PAGES);
  const [isAdding, setAdding] = useState<boolean>();
  // Only who enters a punch needs them.
  const workers = usePages(isAdding === undefined ? null : 'workers', listWorkers, WORKER_PAGES);
  const reload = () => {
    punches.reload();
    workers.reloadQuietly();
  };
  return (
    <ListPage
      title={t('Attendance')}
      figures={[
        { label: 'Date', value: fmtDay(day), apart: true },
        { label: 'punches', value: countOf(punches), apart: true },
      ]}
      of={{ ...punches, reload }}
      renderCard={(punch) => <PunchCard punch={punch} />}
      empty={<Empty glyph="clock" title={t('No punch for this date.')} />}
      onAdd={() => setAdding(true)}
    >
      <NewPunch isOpen={isAdding === true} workers={workers} onSent={punches.reload} onClose={() => setAdding(false)} />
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
