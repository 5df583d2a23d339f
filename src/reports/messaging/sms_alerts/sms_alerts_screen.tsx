/*
 * Lists the SMS alert rules with their counts, a search and a card for each, and opens the form
 * for adding or changing one. useRecords is given the calls that list and delete rules, and the
 * page, the cards and the form all draw on what it returns. The choices are read here once and
 * serve both the form and the alarm names on the cards.
 */
import { useT } from '@/core/i18n';
import { CardText, Empty, ListPage, nameOf, Pill, Pills, RecordCard, TONES, useRecords } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { parseIdList } from '../../api/messaging';
import { deleteSmsAlert, listSmsAlerts, type SmsAlert } from '../../api/sms_alerts';
import { MSG_ACCENT, MSG_COLORS, MSG_GLYPHS } from '../../kit';
import { PHONES } from '../../shared/alert_phones';
import { AlertForm, useAlertChoices } from './alert_form';
import { alarmSummary } from './rule_draft';

const SIGN = { glyph: MSG_GLYPHS.bell, color: MSG_COLORS.smsalert };

/** What is no longer than this is a country's code at most. */
const NO_NUMBER = 4;

export function SmsAlertsScreen() {
  const t = useT();
  const title = t('SMS alerts');
  // `editing` decides whether the form is mounted, `add` is the page's way to begin a new rule,
  // and `presses` gives each card its handlers.
  const { loaded, editing, add, presses } = useRecords({
    title,
    question: t('Delete the alert'),
    list: listSmsAlerts,
    remove: deleteSmsAlert,
    called: nameOf,
  });
  const choices = useAlertChoices();
  // Without data yet, the counts work on an empty list and read 0. They take in all loaded rules,
  // whatever is typed in the search.
  const rules = loaded.data ?? [];
  const active = rules.filter((rule) => rule.active).length;

  return (
    <ListPage
      favourite={makeFav('SmsAlerts')}
      title={title}
      subtitle={() => `${active} ${t('active')}`}
      figures={[
        { label: 'Rules', value: rules.length, color: MSG_COLORS.smsalert },
        { label: 'Active', value: active, color: TONES.green },
        { label: 'By email', value: rules.filter(({ maillist }) => maillist).length, color: MSG_ACCENT },
      ]}
      of={loaded}
      placeholder={t('Name or number...')}
      searched={({ name, sms1, sms2, sms3 }) => [name, sms1, sms2, sms3]}
      renderCard={(rule) => (
        <RecordCard title={nameOf(rule)} off={!rule.active} sign={SIGN} {...presses(rule)}>
          <CardText lines={2}>{alarmSummary(rule, choices.alarms.options) || t('No alarm selected')}</CardText>
          <Reach rule={rule} />
        </RecordCard>
      )}
      empty={
        <Empty
          glyph={MSG_GLYPHS.smsalert}
          title={t('No alert')}
          subtitle={t('An alert warns by SMS or email when a chosen alarm fires.')}
        />
      }
      onAdd={add}
    >
      {editing && <AlertForm editing={editing} choices={choices} />}
    </ListPage>
  );
}

/** Whom a rule warns, and of how many vehicles. */
function Reach({ rule }: { rule: SmsAlert }) {
  // A phone gets a pill only if it is longer than NO_NUMBER: "+237" has four characters and is
  // passed over, "677412058" is shown.
  const t = useT();
  // Both are ids joined by commas, so they are parsed to be counted: "3,7," reads as 2. An empty
  // one gets no pill, rather than a 0.
  const { maillist, vlist } = rule;
  return (
    <Pills>
      {PHONES.filter((phone) => rule[phone].length > NO_NUMBER).map((phone) => (
        <Pill key={phone} title={rule[phone]} color={MSG_COLORS.sendsms} />
      ))}
      {maillist ? <Pill title={`${parseIdList(maillist).length} ${t('lists')}`} color={MSG_ACCENT} /> : null}
      {vlist ? <Pill title={`${parseIdList(vlist).length} ${t('vehicles')}`} color={MSG_COLORS.plain} /> : null}
    </Pills>
  );
}
