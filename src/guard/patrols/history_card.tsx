/*
 * Shows one past run with its date, result, state and anomalies. Its state and anomalies come from
 * the run itself, while the delivery state is handed in by the list, which looks it up in the
 * outbox.
 */
import { useT } from '@/core/i18n';
import { Pill, Pills, Text } from '@/kit';

import type { ServerRun } from '../api/records';
import type { OutboxItem } from '../engine/outbox';
import { conformityLabel, dateTimeLabel, PV_ACCENT, PV_DANGER, PV_OK, PV_WARN } from '../kit';
import { resultLabel } from '../patrol_run/result_card';
import { RUN_STATE_LABEL } from '../patrol_run/run_state';
import { Card } from '../shared/card';

interface HistoryCardProps {
  run: ServerRun;
  /** Of its end, as long as the server has not taken that. */
  delivery?: OutboxItem['state'];
}

/** How a past patrol went. */
export function HistoryCard({ run, delivery }: HistoryCardProps) {
  const t = useT();
  const { template, started_at, state, anomalies } = run;
  // Being abandoned outranks anomalies: an abandoned run with two anomalies gets the danger
  // colour, a completed one with the same two the warning colour. The state pill uses this colour
  // too.
  const accent = state === 'ABANDONED' ? PV_DANGER : anomalies.length > 0 ? PV_WARN : PV_OK;
  return (
    <Card accent={accent}>
      <Text numberOfLines={1} variant="large" weight="bold">
        {template.name}
      </Text>
      <Text variant="small" tone="quiet">{`${dateTimeLabel(started_at)} · ${resultLabel(run)}`}</Text>
      <Pills>
        <Pill title={t(RUN_STATE_LABEL[state])} color={accent} />
        {delivery === 'PENDING' && <Pill title={t('Waiting to be sent')} color={PV_ACCENT} />}
        {delivery === 'DEAD' && <Pill title={t('Refused by the server')} color={PV_DANGER} />}
        {anomalies.map((code) => (
          <Pill key={code} title={t(conformityLabel(code))} color={PV_WARN} />
        ))}
      </Pills>
    </Card>
  );
}
