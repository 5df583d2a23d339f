import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Svg, { Line, Rect, Text as Label } from 'react-native-svg';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/current';
import { EmptyState, InnerText, Loading, rateColor, Sheet, Text, TONES, useTones } from '@/kit';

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
  const { data, loading, reload } = useLoad(opened && !initialStatus ? 'connection' : null, getConnectionStatus);
  const status = initialStatus ?? data;

  const askAgain = useEffectEvent(() => {
    if (!status && !loading) reload();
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
      {status ? <Performance status={status} /> : loading ? <Loading /> : <EmptyState title={t('No data')} />}
    </Sheet>
  );
}

function Performance({ status }: { status: ConnectionStatus }) {
  const t = useT();
  const { ink } = useTones();
  const rate = currentRate(status);
  const color = rateColor(rate);
  const average = averageRate(status);
  return (
    <>
      <View style={styles.figures}>
        <Figure label="Current rate" value={`${Math.round(rate)}%`} color={color} word={rateWord(rate)} />
        <Figure label="Online" value={status.online} color={TONES.green} />
        <Figure label="Total fleet" value={status.fleet} />
      </View>
      <Text variant="small">
        {`${t('24h average')} : `}
        <InnerText weight="bold" color={ink(rateColor(average))}>{`${Math.round(average)}%`}</InnerText>
      </Text>
      <Chart chart={status.chart} color={color} />
      <Legend />
    </>
  );
}

interface FigureProps {
  label: string;
  value: string | number;
  color?: string;
  /** What the value means. The box takes its colour. */
  word?: string;
}

function Figure({ label, value, color, word }: FigureProps) {
  const t = useT();
  const { colors, ink } = useTones();
  const shade = color ? ink(color) : colors.text;
  const look = word
    ? { backgroundColor: `${color}15`, borderColor: `${color}40` }
    : { backgroundColor: colors.surfaceSecondary, borderColor: colors.border };
  return (
    <View accessible style={[styles.box, look]}>
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={1.2}
        variant="bigFigure"
        weight="bold"
        color={shade}
        style={styles.value}
      >
        {value}
      </Text>
      <Text variant="tiny" tone="quiet" style={styles.label}>
        {t(label)}
      </Text>
      {word ? (
        <Text variant="caption" weight="bold" color={shade}>
          {t(word)}
        </Text>
      ) : null}
    </View>
  );
}

const HEIGHT = 180;
const MARGIN = { top: 10, right: 12, bottom: 24, left: 30 };
const BOTTOM = HEIGHT - MARGIN.bottom;
const PLOT = BOTTOM - MARGIN.top;
/** The sheet's own width on wide screens. */
const WIDEST = 640;
const LABELLED = [0, 4, 8, 12, 16, 20, 23];

function Chart({ chart, color }: { chart: readonly number[]; color: string }) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  const width = Math.min(useWindowDimensions().width, WIDEST) - 48;
  const right = width - MARGIN.right;
  const slot = (right - MARGIN.left) / SLOTS;
  const heightOf = (rate: number) => (Math.min(100, rate) / 100) * PLOT;
  const hour = new Date().getHours();
  return (
    <Svg width={width} height={HEIGHT} accessibilityRole="image" accessibilityLabel={t('Last 24 hours evolution')}>
      {[0, 25, 50, 75, 100].map((rate) => {
        const y = BOTTOM - heightOf(rate);
        return [
          <Line
            key={`line ${rate}`}
            x1={MARGIN.left}
            x2={right}
            y1={y}
            y2={y}
            stroke={colors.border}
            strokeWidth={0.5}
            strokeDasharray={[2, 3]}
          />,
          <Label
            key={rate}
            x={MARGIN.left - 5}
            y={y + 3}
            fontSize={9}
            fontFamily="sans-serif"
            fill={quiet}
            textAnchor="end"
          >
            {rate}
          </Label>,
        ];
      })}
      {Array.from({ length: SLOTS }, (_, at) => {
        const rate = chart[at] ?? 0;
        const height = Math.max(1, heightOf(rate));
        return (
          <Rect
            key={at}
            x={MARGIN.left + at * slot + 1}
            y={BOTTOM - height}
            width={slot - 2}
            height={height}
            rx={1}
            opacity={0.85}
            fill={rateColor(rate)}
          />
        );
      })}
      <Line x1={MARGIN.left} x2={right} y1={BOTTOM} y2={BOTTOM} stroke={colors.textTertiary} strokeWidth={1} />
      {LABELLED.map((at) => {
        const isNow = at === SLOTS - 1;
        return (
          <Label
            key={at}
            x={MARGIN.left + (at + 0.5) * slot}
            y={HEIGHT - 6}
            fontSize={9}
            fontFamily="sans-serif"
            fontWeight={isNow ? 'bold' : 'normal'}
            fill={isNow ? ink(color) : quiet}
            textAnchor="middle"
          >
            {slotHour(at, hour)}
          </Label>
        );
      })}
    </Svg>
  );
}

const BANDS = [
  ['≥75%', 75],
  ['50-74%', 50],
  ['25-49%', 25],
  ['<25%', 0],
] as const;

function Legend() {
  return (
    <View style={styles.legend}>
      {BANDS.map(([label, rate]) => (
        <View key={label} style={styles.band}>
          <View style={[styles.dot, { backgroundColor: rateColor(rate) }]} />
          <Text variant="note" tone="quiet">
            {label}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', gap: 8 },
  box: {
    flex: 1,
    minWidth: 0,
    alignItems: 'center',
    paddingVertical: 10,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderRadius: 12,
  },
  value: { fontVariant: ['tabular-nums'] },
  label: { textAlign: 'center', textTransform: 'uppercase' },
  legend: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 14, rowGap: 4 },
  band: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
