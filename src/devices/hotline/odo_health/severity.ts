/*
 * Grades an anomaly by its health level and counts the grades for the figures above the list.
 */
import type { TextKey } from '@/core/i18n';
import { TONES } from '@/core/theme/tones';

import { ODO_HEALTH, type OdoAnomaly } from '../../api/hotline/odometer';

interface Severity {
  label: TextKey;
  color: string;
}

const CRITICAL: Severity = { label: 'Critical', color: TONES.red };
const WARNING: Severity = { label: 'Warning¦a degree', color: TONES.amber };
const FINE: Severity = { label: 'OK¦in order', color: TONES.green };

export function severityOf({ healthLevel }: Pick<OdoAnomaly, 'healthLevel'>): Severity {
  // Levels above the critical one count as critical; whatever is neither that nor exactly a
  // warning is fine.
  if (healthLevel >= ODO_HEALTH.CRITICAL) return CRITICAL;
  return healthLevel === ODO_HEALTH.WARNING ? WARNING : FINE;
}

export function figuresOf(anomalies: readonly OdoAnomaly[]) {
  // Compares by identity, which works because severityOf returns these shared constants; building
  // a new object there would make the counts 0.
  const count = (severity: Severity) => anomalies.filter((anomaly) => severityOf(anomaly) === severity).length;
  return [
    { label: 'Anomalies', value: anomalies.length },
    { label: 'Critical', value: count(CRITICAL), color: TONES.red },
    { label: 'Warning¦a degree', value: count(WARNING), color: TONES.amber },
    { label: 'Fixable', value: anomalies.filter((one) => one.eligibleForAutoFix).length, color: TONES.green },
  ] as const;
}
