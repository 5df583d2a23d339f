import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { today } from '@/core/time/days';
import { Empty, fmtDate, fmtDateTime, LoadedList, Screen, StatBand } from '@/kit';
import { CardText, RecordCard } from '@/kit/records/cards';

import { listAttendance, listWorkers, type AttendancePunch } from '../api/attendance';
import { placeOf, punchLook } from './looks';
import { NewPunch } from './new_punch';

/** A screen that stays open overnight shows the new day with its next load. */
async function readToday() {
  const read = new Date();
  const day = today();
  return { read, punches: await listAttendance(day, day) };
}

/** Who has come and gone today; a punch can be entered by hand. */
export function AttendanceScreen() {
  const t = useT();
  const loaded = useLoad('punches', readToday);
  const workers = useLoad('workers', listWorkers);
  const [isAdding, setAdding] = useState(false);
  const { data, loading } = loaded;
  const reload = () => {
    loaded.reload();
    workers.reloadQuietly();
  };
  return (
    <Screen
      title={t('Attendance')}
      onRefresh={reload}
      refreshing={loading}
      scroll={false}
      bar={
        <StatBand
          items={[
            { label: 'Date', value: data ? fmtDate(data.read) : '—' },
            { label: 'punches', value: data?.punches.length ?? '—' },
          ]}
        />
      }
    >
      <LoadedList
        of={{ ...loaded, data: data?.punches, reload }}
        keyOf={({ id }) => id}
        renderItem={(punch) => <PunchCard punch={punch} />}
        empty={<Empty glyph="clock" title={t('No punch for this date.')} />}
        withReason
        onAdd={() => setAdding(true)}
      />
      <NewPunch isOpen={isAdding} workers={workers} onSent={loaded.reloadQuietly} onClose={() => setAdding(false)} />
    </Screen>
  );
}

function PunchCard({ punch }: { punch: AttendancePunch }) {
  const t = useT();
  const { fullname, io_type, punch_time, source } = punch;
  const look = punchLook(io_type);
  return (
    <View style={styles.card}>
      <RecordCard
        title={fullname || '—'}
        subtitle={placeOf(punch)}
        sign={look}
        pill={io_type ? { label: t(io_type), color: look.color } : undefined}
      >
        <CardText lines={1}>{[fmtDateTime(punch_time), source].filter(Boolean).join(' · ')}</CardText>
      </RecordCard>
    </View>
  );
}

const styles = StyleSheet.create({ card: { marginHorizontal: 12, marginTop: 10 } });
