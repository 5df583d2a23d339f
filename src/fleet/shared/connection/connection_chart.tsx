import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { fleetNow } from '@/core/time/fleet_clock';
import { EmptyState, Figure, InnerText, Legend, LoadedView, rateColor, Sheet, Text, TONES, useTones } from '@/kit';
import { BarChart } from '@/kit/figures/charts';
import { laidOver } from '@/kit/look/ink';

import { getConnectionStatus, type ConnectionStatus } from '../../api/history';
import { averageRate, currentRate, rateWord, slotHour, SLOTS } from './connection_rate';

interface ConnectionChartProps {
  visible: boolean;
  onClose: () => void;
  /** What the host already holds; without one the sheet asks the server when it opens. */
  initialStatus?: ConnectionStatus | null;
}

/** How much of the fleet is connected, now and by the hour. */
export function ConnectionChartModal({ visible, onClose, initialStatus }: ConnectionChartProps) {
  const t = useT();
  const [opened, setOpened] = useState(visible);
  if (visible && !opened) setOpened(true);
  const asked = useLoad(opened && !initialStatus ? 'connection' : null, getConnectionStatus);
  const status = initialStatus ?? asked.data;

  const askAgain = useEffectEvent(() => {
    if (!status && !asked.loading) asked.reload();
  });
  useEffect(() => {
    if (visible) askAgain();
  }, [visible]);

  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title={t('Connection performance')}
      subtitle={t('Last 24 hours evolution')}
    >
      <LoadedView of={{ ...asked, data: status }} empty={<EmptyState title={t('No data')} />}>
        {(known) => <Performance status={known} />}
      </LoadedView>
    </Sheet>
  );
}

const BANDS = [
  { name: '≥75%', color: rateColor(75) },
  { name: '50-74%', color: rateColor(50) },
  { name: '25-49%', color: rateColor(25) },
  { name: '<25%', color: rateColor(0) },
];

function Performance({ status }: { status: ConnectionStatus }) {
  const t = useT();
  const { colors, ink } = useTones();
  const rate = currentRate(status);
  const color = rateColor(rate);
  const average = averageRate(status);
  const hour = fleetNow().getHours();
  const slots = Array.from({ length: SLOTS }, (_, slot) => slot);
  const box = {
    size: 'large',
    surface: colors.surfaceSecondary,
    style: { ...styles.box, borderColor: colors.border },
  } as const;
  return (
    <>
      <View style={styles.figures}>
        <Figure
          size="large"
          label="Current rate"
          value={`${Math.round(rate)}%`}
          color={color}
          note={t(rateWord(rate))}
          surface={laidOver(color, colors.surface, 0.08)}
          style={[styles.box, { borderColor: `${color}40` }]}
        />
        <Figure {...box} label="Online" value={status.online} color={TONES.green} />
        <Figure {...box} label="Total fleet" value={status.fleet} />
      </View>
      <Text variant="small">
        {`${t('24h average')} : `}
        <InnerText weight="bold" color={ink(rateColor(average))}>{`${Math.round(average)}%`}</InnerText>
      </Text>
      <BarChart
        label="Last 24 hours evolution"
        series={[{ values: slots.map((slot) => status.chart[slot] ?? 0) }]}
        labels={slots.map((slot) => slotHour(slot, hour))}
        nowColor={color}
        colorOf={rateColor}
        max={100}
        height={180}
      />
      <Legend items={BANDS} />
    </>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', gap: 8 },
  box: { paddingVertical: 10, borderWidth: 1 },
});
