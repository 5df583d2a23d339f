/*
 * Shows one anomaly in full, in a sheet that the screen opens by passing the anomaly and closes by
 * passing none. Rebuilding from the footer closes it too, and the monitor goes on with the work.
 */
import { View } from 'react-native';

import { useT } from '@/core/i18n';
import { fmtAmount, fmtDateTime, InfoRow, Pill, Sheet, Text, TONES } from '@/kit';

import type { OdoAnomaly } from '../../api/hotline/odometer';
import { RebuildButton } from './anomaly_card';
import { severityOf } from './severity';
import { tagOf, type Monitor } from './use_monitor';

interface AnomalySheetProps {
  /** The sheet shows while there is one. */
  anomaly: OdoAnomaly | undefined;
  monitor: Monitor;
  onClose: () => void;
}

export function AnomalySheet({ anomaly, monitor, onClose }: AnomalySheetProps) {
  const t = useT();
  // A hidden sheet is returned instead of null, so the same component stays mounted between two
  // openings.
  if (!anomaly) return <Sheet visible={false} onClose={onClose} />;
  const { label, color } = severityOf(anomaly);
  return (
    <Sheet
      visible
      title={tagOf(anomaly)}
      subtitle={anomaly.anomalyTypeName}
      mark={<Pill title={t(label)} color={color} filled />}
      footer={anomaly.eligibleForAutoFix && <RebuildButton anomaly={anomaly} monitor={monitor} onPress={onClose} />}
      onClose={onClose}
    >
      <View>
        <Text variant="caption" tone="quiet">
          {t('Description')}
        </Text>
        <Text variant="small">{anomaly.anomalyDescription || '—'}</Text>
      </View>
      <Details anomaly={anomaly} />
    </Sheet>
  );
}

/**
 * The rows compare what the positions and the odometer say, then tell whether the anomaly can be
 * fixed automatically and, if not, why.
 */
function Details({ anomaly }: { anomaly: OdoAnomaly }) {
  const t = useT();
  // The odometer reading is shown in whole kilometres and the two distances with one decimal,
  // since a small gap between them would be lost in rounding.
  const km = (value: number, decimals: number) => fmtAmount(value, { decimals, unit: 'km' });
  // The reason is shown as it was received, untranslated; a general text stands in when it is
  // empty.
  const { eligibleForAutoFix, autoFixReason } = anomaly;
  return (
    <View>
      <InfoRow label="Detected" value={fmtDateTime(anomaly.detectedAt)} />
      <InfoRow label="Anomaly start" value={fmtDateTime(anomaly.anomalyStartDate)} />
      <InfoRow label="Anomaly end" value={fmtDateTime(anomaly.anomalyEndDate)} />
      <InfoRow label="Current odometer" value={km(anomaly.currentOdo, 0)} />
      <InfoRow label="GPS distance" value={km(anomaly.gpsDistance, 1)} />
      <InfoRow label="ODO distance" value={km(anomaly.odoDistance, 1)} />
      <InfoRow label="Ratio" value={fmtAmount(anomaly.distanceRatio, { decimals: 2 })} />
      {eligibleForAutoFix ? (
        <InfoRow label="Auto fix" value={t('Eligible')} color={TONES.green} />
      ) : (
        <InfoRow label="Auto fix" value={autoFixReason || t('Not eligible')} whole />
      )}
    </View>
  );
}
