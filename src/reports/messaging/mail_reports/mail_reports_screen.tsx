import { useT } from '@/core/i18n';
import { CardText, Empty, ListPage, nameOf, Pill, Pills, RecordCard, Text, TONES, useRecords, useTones } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { deleteMailReport, listMailReports, SCHEDULE_DEFAULTS, type MailReport } from '../../api/mail_reports';
import { parseIdList } from '../../api/messaging';
import { MSG_ACCENT, MSG_COLORS, MSG_GLYPHS } from '../../kit';
import { countAddresses } from '../frame/recipients';
import { ReportForm, useReportChoices } from './report_form';
import { frequencyLabel, typedAddresses } from './schedule_draft';

export function MailReportsScreen() {
  const t = useT();
  const title = t('Reports by email');
  const { loaded, editing, add, presses } = useRecords({
    title,
    question: t('Delete the report'),
    list: listMailReports,
    remove: deleteMailReport,
    called: nameOf,
  });
  const choices = useReportChoices();
  const schedules = loaded.data ?? [];
  const active = schedules.filter((schedule) => schedule.active).length;
  const orphans = schedules.filter(({ orphan }) => orphan).length;

  return (
    <ListPage
      favourite={makeFav('MailReports')}
      title={title}
      subtitle={() => `${active} ${t('active')}`}
      figures={[
        { label: 'Reports', value: schedules.length, color: MSG_COLORS.mailreport },
        { label: 'Active', value: active, color: TONES.green },
        { label: 'Orphans', value: orphans, color: orphans ? TONES.amber : undefined },
      ]}
      of={loaded}
      placeholder={t('Name or report type...')}
      searched={(schedule) => [schedule.name, schedule.descript, schedule.class]}
      renderCard={(schedule) => (
        <RecordCard
          title={nameOf(schedule)}
          off={!schedule.active}
          sign={{ glyph: MSG_GLYPHS.mailreport, color: schedule.color || MSG_COLORS.mailreport }}
          {...presses(schedule)}
        >
          <ScheduleFacts schedule={schedule} />
        </RecordCard>
      )}
      empty={
        <Empty
          glyph={MSG_GLYPHS.mailreport}
          title={t('No scheduled report')}
          subtitle={t('A scheduled report is generated and emailed without any action.')}
        />
      }
      onAdd={add}
    >
      {editing && <ReportForm editing={editing} choices={choices} />}
    </ListPage>
  );
}

function ScheduleFacts({ schedule }: { schedule: MailReport }) {
  const t = useT();
  const { ink } = useTones();
  const { descript, repeated, format, time, maillist, orphan } = schedule;
  const recipients = typedAddresses(schedule)
    ? `${countAddresses(maillist)} ${t('recipients')}`
    : `${parseIdList(maillist).length} ${t('lists')}`;
  return (
    <>
      <CardText lines={1}>{descript || schedule.class || '—'}</CardText>
      <Pills>
        <Pill title={frequencyLabel(repeated, t)} color={MSG_ACCENT} />
        <Pill title={(format || SCHEDULE_DEFAULTS.format).toUpperCase()} color={MSG_COLORS.plain} />
        {time ? <Pill title={time.slice(0, 5)} color={MSG_COLORS.plain} /> : null}
        {maillist ? <Pill title={recipients} color={MSG_COLORS.maillist} /> : null}
      </Pills>
      {orphan && (
        <Text variant="caption" color={ink(TONES.amber)}>
          {t('This report type no longer exists in the catalog. It still runs — disable or delete it.')}
        </Text>
      )}
    </>
  );
}
