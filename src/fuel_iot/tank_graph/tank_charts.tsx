/*
 * Draws the figures that `tankDays` has worked out: a line of the levels with the daily band, then
 * bars for the litres, then the heading of the rows that follow. Nothing is summed here, so the
 * component relies on the lists in `of` being in step, oldest day first.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, fmtAmount, Pill, SectionTitle, Text } from '@/kit';
import { BarChart, LineChart } from '@/kit/figures/charts';

import { IOT_COLORS } from '../kit';
import type { TankDays } from './tank_days';

/** Whole numbers, but for the axis of a small scale, whose steps can be halves. */
const short = (value: number) => fmtAmount(value, { decimals: value < 10 ? [0, 1] : 0 });
const inPercent = (value: number) => `${short(value)}%`;

export function TankCharts({ of }: { of: TankDays }) {
  const t = useT();
  // `labels` has an entry for each day, but `last` holds at most 14, so the bars take their labels
  // from the end: of 30 labels, the last 14. Without days both lists are empty.
  const { labels, levels, band, consumed, refilled, lost } = of;
  const all = [
    { label: 'Consumption (L)', of: consumed, color: IOT_COLORS.blue },
    { label: 'Refills (L)', of: refilled, color: IOT_COLORS.good },
    { label: 'Losses (L)', of: lost, color: IOT_COLORS.bad },
  ] as const;
  // Consumption keeps its chart even at zero; the others need a total above it. That total spans
  // the whole window, so a refill 20 days back still brings up a refill chart whose bars are all
  // 0.
  const bars = all.filter((chart) => chart.of === consumed || chart.of.total > 0);
  return (
    <View style={styles.charts}>
      <Block
        title={t('Level (%)')}
        marks={
          <View style={styles.marks}>
            <Pill title={t('End of day')} color={IOT_COLORS.fuel} />
            <Pill title={t('Min–max')} color={IOT_COLORS.off} />
          </View>
        }
      >
        <LineChart
          label="Level (%)"
          labels={labels}
          series={[{ values: levels, color: IOT_COLORS.fuel }]}
          band={band}
          format={inPercent}
          height={170}
        />
        <Text variant="note" tone="quiet">
          {t(
            'The band shows how far the level moved inside each day — a refill and a siphoning cancel out on the end value.',
          )}
        </Text>
      </Block>
      {bars.map((chart) => (
        <Block key={chart.label} title={t(chart.label)}>
          <BarChart
            label={chart.label}
            labels={labels.slice(-chart.of.last.length)}
            series={[{ values: chart.of.last, color: chart.color }]}
            format={short}
            height={140}
            showValues
          />
        </Block>
      ))}
      <SectionTitle title={t('Daily detail')} />
    </View>
  );
}

const styles = StyleSheet.create({
  charts: { padding: 12, paddingBottom: 4, gap: 12 },
  marks: { flexDirection: 'row', gap: 6 },
});
