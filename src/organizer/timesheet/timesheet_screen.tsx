/*
 * Shows all workers' hours for one week, under a bar that steps to the week before or after. The
 * week in state is also the key of the load, so a step leads to that week's rows. The rows then
 * feed the count, the bar's totals and the longest day, against which the cards draw their bars.
 */
import { useState } from 'react';

import { useT, type Translate } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { addWeeks, startOf } from '@/core/time/days';
import { weekOf } from '@/core/time/periods';
import { Empty, fmtDate, LoadedList, Screen, StepBar } from '@/kit';

import { getWeeklyTimesheet } from '../api/attendance';
import { longestDay, sumsOf } from './week_figures';
import { WorkerWeek } from './worker_week';

/** Every worker's hours, one week at a time. */
export function TimesheetScreen() {
  const t = useT();
  // Only the first render reads the clock; afterwards the week changes through the step bar alone.
  const [week, setWeek] = useState(() => weekOf(new Date()));
  const loaded = useLoad(week.firstDay, () => getWeeklyTimesheet(week.firstDay));
  const rows = loaded.data;
  const longest = longestDay(rows ?? []);
  return (
    <Screen
      title={t('Timesheet')}
      count={rows?.length}
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
      scroll={false}
      bar={
        <StepBar
          title={`${fmtDate(startOf(week.firstDay))} → ${fmtDate(startOf(week.lastDay))}`}
          subtitle={rows ? summaryOf(sumsOf(rows), t) : '—'}
          back="Previous week"
          forward="Next week"
          onStep={(step) => setWeek(({ firstDay }) => weekOf(addWeeks(startOf(firstDay), step)))}
        />
      }
    >
      <LoadedList
        of={loaded}
        cards
        keyOf={({ worker_id }) => worker_id}
        renderItem={(row) => <WorkerWeek row={row} longest={longest} />}
        empty={<Empty glyph="calendar" title={t('No timesheet for this week.')} />}
        withReason
      />
    </Screen>
  );
}

/**
 * Hours come in whole from sumsOf, so nothing is rounded here: 38, 0 and 0 read “38h · 0h OT · 0
 * absences”.
 */
const summaryOf = ({ hours, overtime, absences }: ReturnType<typeof sumsOf>, t: Translate) =>
  `${hours}h · ${overtime}h OT · ${absences} ${t('absences')}`;
