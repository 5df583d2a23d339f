/*
 * A sheet that enters one punch, coming or going, for a worker picked from a searchable list. The
 * choices live in its state; on save they go with the current fleet time through write to enter,
 * which first looks for an earlier try that got no answer. The hooks run even while it is closed,
 * so a choice survives closing and opening again. Only a saved punch clears the worker and the
 * search.
 */
import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import type { Pages } from '@/core/state/pages';
import { useWrite } from '@/core/state/write';
import { Icon } from '@/core/theme/icon';
import { useEachSecond } from '@/core/time/each_second';
import { fleetNow } from '@/core/time/fleet_clock';
import {
  Editor,
  fmtDate,
  fmtTime,
  ListRow,
  LoadedList,
  SaveBar,
  SearchField,
  Segments,
  UI_GLYPHS,
  useTones,
} from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import type { AttendanceWorker, PunchType } from '../api/attendance';
import { punchEntry } from './enter_punch';
import { findWorkers, momentOf, placeOf, PUNCH_TYPES } from './punches';

interface NewPunchProps {
  isOpen: boolean;
  workers: Pages<AttendanceWorker>;
  /** The server has answered, or perhaps taken the punch without an answer. */
  onSent: () => void;
  onClose: () => void;
}

/** Enters a punch of one worker for this moment. Closed, it keeps what was chosen in it until a punch is saved. */
export function NewPunch({ isOpen, workers, onSent, onClose }: NewPunchProps) {
  const t = useT();
  const { write, busy } = useWrite();
  // punchEntry itself is handed to useState, which calls it once. The enter it gives remembers the
  // tries that got no answer, so a new one at each render would forget them and could enter a
  // punch twice.
  const [enter] = useState(punchEntry);
  const [type, setType] = useState<PunchType>('IN');
  const [search, setSearch] = useState('');
  const [chosen, choose] = useState<number>();
  // Only for the note above the button. The moment that is saved is read anew in save.
  const time = useEachSecond(() => writeMoment(fleetNow()));
  // A key shows at once, however many workers there are.
  const found = findWorkers(workers.data ?? [], useDeferredValue(search));
  // Looked up among all loaded workers and not in found, so a search that hides the chosen one
  // does not undo the choice. If the id is no longer among them, there is no worker and nothing
  // can be saved.
  const worker = workers.data?.find(({ id }) => id === chosen);
  // This must stay below every hook: React needs the same hooks in the same order at each render,
  // open or closed.
  if (!isOpen) return null;

  const save = () => {
    if (!worker) return;
    // The clock is read once, and momentOf takes both day and hour from that one reading.
    write(() => enter({ worker_id: worker.id, io_type: type, ...momentOf(fleetNow()) }), {
      title: t('Attendance'),
      refused: 'Update failed.',
      unreachable: MAY_EXIST,
      ended: onSent,
      // The type stays as it was, so the next worker can be punched the same way without choosing
      // it again.
      done() {
        choose(undefined);
        setSearch('');
      },
      back: onClose,
    });
  };
  return (
    <Editor
      title={t('New punch')}
      changed={false}
      saving={busy}
      footer={
        // The list may not show the chosen one: searched for another, or scrolled.
        <SaveBar
          note={worker ? `${t(type)} · ${worker.fullname || placeOf(worker)} · ${time}` : t('Please select a worker.')}
          disabled={!worker}
          saving={busy}
          onPress={save}
        />
      }
      onClose={onClose}
      scroll={false}
    >
      <View style={styles.type}>
        <FieldFrame label="Type">
          <Segments options={PUNCH_TYPES} value={type} onChange={setType} />
        </FieldFrame>
        <FieldFrame label="Worker">{null}</FieldFrame>
      </View>
      <SearchField value={search} onChange={setSearch} placeholder={t('Search worker...')} />
      <LoadedList
        of={workers}
        rows={found}
        keyOf={({ id }) => id}
        renderItem={(worker) => (
          <WorkerRow worker={worker} isChosen={worker.id === chosen} onPress={() => choose(worker.id)} />
        )}
        withReason
      />
    </Editor>
  );
}

const writeMoment = (now: Date) => `${fmtDate(now)} ${fmtTime(now)}`;

interface WorkerRowProps {
  worker: AttendanceWorker;
  isChosen: boolean;
  onPress: () => void;
}

function WorkerRow({ worker, isChosen, onPress }: WorkerRowProps) {
  const { tint } = useTones();
  return (
    <ListRow
      title={worker.fullname || '—'}
      subtitle={placeOf(worker)}
      selected={isChosen}
      right={isChosen && <Icon glyph={UI_GLYPHS.check} size={18} color={tint} />}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({ type: { padding: 16, paddingBottom: 4, gap: 12 } });
