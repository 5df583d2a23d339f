import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { gotNoAnswer } from '@/core/server/replies';
import { isSame } from '@/core/state/likeness';
import { recordMaker } from '@/core/state/record_writes';
import { useWrite, type Agree } from '@/core/state/write';
import { Icon } from '@/core/theme/icon';
import { Answers, Button, FormField, InfoRow, Segments, Sheet, useTones, type PickerOption } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import { listScheduledReports, saveScheduledReport } from '../api/schedules';
import type { ReportDefinition } from '../catalog/catalog';
import { TimeField } from '../form/moment_fields';
import type { ReportFormValues } from '../route_params';
import { draftFault, newSchedule, type ScheduleDraft } from './new_schedule';

const FREQUENCIES = [
  { value: 1, label: 'Daily' },
  { value: 7, label: 'Weekly' },
  { value: 28, label: 'Monthly' },
] satisfies readonly PickerOption<number>[];
const FORMATS = ['pdf', 'xlsx', 'csv'].map((value) => ({ value, name: value.toUpperCase() }));

const BLANK: ScheduleDraft = { name: '', recipients: '', repeated: 1, format: 'pdf', time: '08:00' };

/** One that was there before, and is like the new one in everything, counts as it: nobody wants the same mail twice. */
const newMaker = () => recordMaker(listScheduledReports, []);

interface ScheduleByEmailProps {
  report: ReportDefinition;
  params: ReportFormValues;
  /** How many are selected in the form, if that is fewer than the whole fleet; else 0. */
  countNarrower: () => Promise<number>;
}

/** The button that has a report mailed regularly, and its dialog. What is typed outlasts a "Cancel", unless it may be stored. */
export function ScheduleByEmail({ report, params, countNarrower }: ScheduleByEmailProps) {
  const t = useT();
  const { tint } = useTones();
  const { write, busy } = useWrite();
  const [isOpen, setOpen] = useState(false);
  const [draft, setDraft] = useState(BLANK);
  const [make, setMake] = useState(newMaker);
  const [unanswered, setUnanswered] = useState<object>();
  const [givenUp, setGivenUp] = useState<readonly { schedule: object; make: typeof make }[]>([]);
  const change = (changed: Partial<ScheduleDraft>) => setDraft((last) => ({ ...last, ...changed }));
  const close = () => setOpen(false);
  const beginNext = () => {
    setMake(newMaker);
    setUnanswered(undefined);
    change({ name: '', recipients: '' });
  };
  const open = () => {
    if (unanswered && !busy) {
      // It may be there: changed into another, that would take its place.
      setGivenUp([...givenUp, { schedule: unanswered, make }]);
      beginNext();
    }
    setOpen(true);
  };

  function save() {
    const fault = draftFault(draft);
    if (fault) return Alert.alert(t('Reports'), t(fault));
    const schedule = newSchedule(report, params, draft);
    // The server moves on the day of its last sending.
    const { last_date: _date, last_time: _time, ...lasting } = schedule;
    // Typed once more just as it was, it is the same one.
    const again = givenUp.find((one) => isSame(one.schedule, lasting));
    const store = async (agree: Agree) => {
      const selected = await countNarrower();
      const text = `${t('Selected')}: ${selected}\n${t('What is sent')}: ${t('Whole fleet')}\n${schedule.maillist}`;
      if (selected) await agree({ title: schedule.name, text, accept: t('Save'), danger: true });
      await (again?.make ?? make)(
        lasting,
        () => saveScheduledReport(schedule),
        ({ id }) => saveScheduledReport({ ...schedule, id }),
      ).catch((failure: unknown) => {
        if (gotNoAnswer(failure)) setUnanswered(lasting);
        throw failure;
      });
    };
    write(store, {
      title: t('Reports'),
      about: draft.name.trim(),
      refused: 'Update failed.',
      unreachable: MAY_EXIST,
      done() {
        close();
        beginNext();
      },
      tell: { title: t('Scheduled reports'), text: t('Schedule saved.') },
    });
  }

  return (
    <>
      <Button
        title={t('Schedule by email')}
        variant="secondary"
        icon={<Icon glyph="mail_report" size={16} color={tint} />}
        onPress={open}
      />
      <Sheet
        visible={isOpen}
        held={busy}
        about={draft.name.trim()}
        title={t('Schedule by email')}
        onClose={close}
        footer={<Answers title={t('Save')} loading={busy} final={busy} onPress={save} onCancel={close} />}
      >
        <FormField
          label="Name"
          placeholder={t('e.g. Weekly fleet report')}
          autoCapitalize="sentences"
          value={draft.name}
          onChange={(name) => change({ name })}
        />
        <FormField
          label="Recipients (comma-separated)"
          placeholder="anna@example.com, paul@example.com"
          keyboardType="email-address"
          value={draft.recipients}
          onChange={(recipients) => change({ recipients })}
        />
        {/* Above the fold: whatever is selected in the form, the recipients get every vehicle's data. */}
        <InfoRow label="Vehicle groups" value={t('Whole fleet')} />
        <FieldFrame label="Frequency">
          <Segments options={FREQUENCIES} value={draft.repeated} onChange={(repeated) => change({ repeated })} />
        </FieldFrame>
        <FieldFrame label="Format">
          <Segments options={FORMATS} value={draft.format} onChange={(format) => change({ format })} />
        </FieldFrame>
        <TimeField label="Send at" value={draft.time} onChange={(time) => change({ time })} />
      </Sheet>
    </>
  );
}
