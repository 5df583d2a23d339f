import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, fmtAmount, useTones } from '@/kit';
import { CardText, RecordCard } from '@/kit/records/cards';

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
  const { colors } = useTones();
  const { label, color } = severityOf(anomaly);
  const { anomalyTypeName, anomalyDescription, gpsDistance, odoDistance, eligibleForAutoFix } = anomaly;
  return (
    <RecordCard
      title={tagOf(anomaly)}
      subtitle={anomalyTypeName}
      sign={{ glyph: HOTLINE_GLYPHS.odo, color }}
      pill={{ label: t(label), color }}
      onPress={onPress}
      foot={
        eligibleForAutoFix && (
          <View style={[styles.foot, { borderTopColor: colors.divider }]}>
            <RebuildButton anomaly={anomaly} monitor={monitor} small />
          </View>
        )
      }
    >
      {anomalyDescription ? <CardText lines={3}>{anomalyDescription}</CardText> : null}
      <CardText
        lines={1}
      >{`GPS ${fmtAmount(gpsDistance, { unit: 'km' })} · ODO ${fmtAmount(odoDistance, { unit: 'km' })}`}</CardText>
    </RecordCard>
  );
}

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
        onPress?.();
        monitor.rebuild(anomaly);
      }}
      block={!small}
    />
  );
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', justifyContent: 'flex-end', padding: 8, borderTopWidth: StyleSheet.hairlineWidth },
});
