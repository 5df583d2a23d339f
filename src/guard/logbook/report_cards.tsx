/*
 * Draws a report as a card, with one component for each stage from draft to listed incident. The
 * first three take the phone's own record and the last takes the server's, and Facts writes the
 * line of category, time and site for both kinds. The accent tells the state of a queued or sent
 * report, but the severity of a listed one. Only a draft can be pressed.
 */
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { CardHead, CardText, Pill, Pills, Text } from '@/kit';

import type { IncidentCategory, IncidentDraft, ServerIncident } from '../api/records';
import { dateTimeLabel, PV_ACCENT, PV_DANGER, PV_NEUTRAL, PV_OK, severityColor } from '../kit';
import { Card } from '../shared/card';
import { categoryLabel } from './stages';

interface ReportProps {
  report: IncidentDraft;
  categories: readonly IncidentCategory[];
}

/** Pressed, it is written on. */
export function BegunReport({ report, categories }: ReportProps) {
  const t = useT();
  // A title of nothing but spaces counts as none.
  return (
    <Card onPress={() => navigate('GuardIncidentEdit', { id: report.client_uuid })}>
      <CardHead title={report.title.trim() || t('Untitled')} />
      <Facts of={report} categories={categories} />
    </Card>
  );
}

/**
 * Whether it is refused is judged by the caller, from the outbox; here it changes the accent and
 * the first pill.
 */
export function QueuedReport({ report, refused, categories }: ReportProps & { refused: boolean }) {
  const t = useT();
  const { attachments } = report;
  // With one of two photos delivered the pill says "1/2"; without attachments there is no pill.
  const arrived = attachments.filter(({ sent }) => sent).length;
  return (
    <Card accent={refused ? PV_DANGER : PV_ACCENT}>
      <CardHead title={report.title} />
      <Facts of={report} categories={categories} />
      <Pills>
        {refused ? (
          <Pill title={t('Refused by the server')} color={PV_DANGER} />
        ) : (
          <Pill title={t('Waiting to be sent')} color={PV_ACCENT} />
        )}
        {attachments.length > 0 && (
          <Pill title={`${arrived}/${attachments.length} ${t('photos')}`} color={PV_NEUTRAL} />
        )}
      </Pills>
    </Card>
  );
}

export function SentReport({ report, categories }: ReportProps) {
  const t = useT();
  return (
    <Card accent={PV_OK}>
      <CardHead title={report.title} />
      <Facts of={report} categories={categories} />
      <Pills>
        <Pill title={t('Sent')} color={PV_OK} />
      </Pills>
    </Card>
  );
}

interface ListedIncidentProps extends Pick<ReportProps, 'categories'> {
  incident: ServerIncident;
  /**
   * Counted by the caller, since `incident.attachments` can lag behind what this phone has
   * delivered.
   */
  photos: number;
}

/** As the server lists it, with the last word of the control centre. */
export function ListedIncident({ incident, photos, categories }: ListedIncidentProps) {
  const t = useT();
  const { title, severity, state, notes, site } = incident;
  // Undefined for an empty list, and then no quotation is drawn. It is the latest note only as
  // long as the notes come oldest first.
  const note = notes.at(-1);
  return (
    <Card accent={severityColor(severity)}>
      <CardHead title={title} />
      <Facts of={incident} categories={categories} site={site?.name} />
      <Pills>
        {state === 'REVIEWED' ? (
          <Pill title={t('Reviewed')} color={PV_OK} />
        ) : (
          <Pill title={t('Sent')} color={PV_ACCENT} />
        )}
        {photos > 0 && <Pill title={`${photos} ${t('photos')}`} color={PV_NEUTRAL} />}
        {notes.length > 0 && <Pill title={`${notes.length} ${t('notes')}`} color={PV_NEUTRAL} />}
      </Pills>
      {note && (
        <Text numberOfLines={3} variant="small" tone="quiet" style={styles.note}>
          {`“${note.text}” — ${note.author}`}
        </Text>
      )}
    </Card>
  );
}

interface FactsProps extends Pick<ReportProps, 'categories'> {
  /**
   * Just the two fields that a draft and a server incident share, so either can be passed.
   */
  of: Pick<ServerIncident, 'category' | 'occurred_at'>;
  site?: string;
}

function Facts({ of, categories, site }: FactsProps) {
  const t = useT();
  // A code missing from the categories is shown itself; only an empty one ends as "No category".
  const category = categoryLabel(of.category, categories) || t('No category');
  // A missing site is dropped together with its separator. The time always fills its place, with
  // "—" if there is none.
  return <CardText lines={2}>{[category, dateTimeLabel(of.occurred_at), site].filter(Boolean).join(' · ')}</CardText>;
}

const styles = StyleSheet.create({ note: { fontStyle: 'italic' } });
