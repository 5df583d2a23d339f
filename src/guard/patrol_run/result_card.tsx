/*
 * Shows what the server made of an ended patrol, or a notice until that is known. The line of
 * figures is a separate function, which the history cards share.
 */
import { useT } from '@/core/i18n';
import { Text } from '@/kit';

import type { ServerRun } from '../api/records';
import { PV_OK, PV_WARN } from '../kit';
import { Card } from '../shared/card';
import { ConformityPills } from './conformity_pills';

/** The server's verdict on a patrol that has ended, which may still be on its way. */
export function ResultCard({ result }: { result: ServerRun | null }) {
  const t = useT();
  // The server may still hold the run as in progress after the phone has ended it, and its figures
  // aren't final then.
  if (!result || result.state === 'IN_PROGRESS') {
    return (
      <Card>
        <Text tone="quiet">{t('The result will be displayed once the patrol is synchronised.')}</Text>
      </Card>
    );
  }
  const { visited_ok, expected, score, anomalies } = result;
  // An empty anomaly list is shown as a single OK pill.
  return (
    <Card accent={anomalies.length > 0 ? PV_WARN : PV_OK}>
      <Text variant="title" weight="bold">
        {t('Patrol result')}
      </Text>
      <Text variant="large">{resultLabel({ visited_ok, expected, score })}</Text>
      <ConformityPills codes={anomalies.length > 0 ? anomalies : ['OK']} />
    </Card>
  );
}

/** "3/4 · 75 %" */
export const resultLabel = ({ visited_ok, expected, score }: Pick<ServerRun, 'visited_ok' | 'expected' | 'score'>) =>
  `${visited_ok}/${expected}${score === null ? '' : ` · ${score} %`}`;
