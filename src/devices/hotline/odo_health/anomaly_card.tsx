/*
 * Draws one odometer anomaly for the list, and the button that rebuilds its vehicle. The severity
 * sets the colour, while the monitor handed down from the screen runs the rebuild and tells
 * whether it is under way. The button is shared with the sheet, which shows it larger.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, CardText, fmtAmount, RecordCard, useTones } from '@/kit';

import type { OdoAnomaly } from '../../api/hotline/odometer';
import { HOTLINE_GLYPHS } from '../../kit';
import { severityOf } from './severity';
import { rebuilding, tagOf, type Monitor } from './use_monitor';

interface AnomalyProps {
  anomaly: OdoAnomaly;
  monitor: Monitor;
}

export function AnomalyCard({ anomaly, monitor, onPress }: AnomalyProps & { onPress: () => void }) {
  const t = useT();
  const { label, color } = severityOf(anomaly);
  const { anomalyTypeName, anomalyDescription, gpsDistance, odoDistance } = anomaly;
  const [gps, odo] = [gpsDistance, odoDistance].map((distance) => fmtAmount(distance, { unit: 'km' }));
  // The no-break space keeps the word ODO on the same line as its figure when the text wraps.
  const distances = <CardText lines={2}>{`GPS ${gps} · ODO\u00a0${odo}`}</CardText>;
  // False for an anomaly that cannot be fixed automatically. The distances then move from the
  // foot, where they sit beside the button, into the body, so they show once either way.
  const foot = anomaly.eligibleForAutoFix && (
    <View style={styles.foot}>
      <View style={styles.distances}>{distances}</View>
      <RebuildButton anomaly={anomaly} monitor={monitor} small />
    </View>
  );
  return (
    <RecordCard
      title={tagOf(anomaly)}
      subtitle={anomalyTypeName}
      sign={{ glyph: HOTLINE_GLYPHS.odo, color }}
      pill={{ title: t(label), color }}
      onPress={onPress}
      foot={foot}
    >
      {anomalyDescription ? <CardText lines={3}>{anomalyDescription}</CardText> : null}
      {foot ? null : distances}
    </RecordCard>
  );
}

/**
 * Its busy state goes by vehicle, so two anomalies of the same vehicle turn busy together.
 */
export function RebuildButton(props: AnomalyProps & { small?: boolean; onPress?: () => void }) {
  const { anomaly, monitor, small, onPress } = props;
  const t = useT();
  const { colors } = useTones();
  return (
    <Button
      title={t('Rebuild')}
      variant={small ? 'secondary' : 'primary'}
      size={small ? 'sm' : 'md'}
      icon={<Icon glyph={HOTLINE_GLYPHS.refresh} size={14} color={small ? colors.text : colors.primaryText} />}
      busy={monitor.isRunning(rebuilding(anomaly))}
      onPress={() => {
        // The caller's step comes first: the sheet is told to close before the rebuild puts its
        // question or its alert on the screen.
        onPress?.();
        monitor.rebuild(anomaly);
      }}
      block={!small}
    />
  );
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 12, paddingRight: 8, paddingBottom: 8 },
  distances: { flex: 1, minWidth: 0 },
});
