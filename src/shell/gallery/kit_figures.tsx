/*
 * Draws the kit's figures, chips, rings and charts from fixed data, for the screen that shows the
 * whole kit. The arrays at the top feed the charts and rings, and their odd values are there to
 * show the edges: a day at zero, a loss, a gap, a chart with no data. Nothing is read from a
 * server. The only state is in `Chips`, where a press has to be seen to work.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Card, Chip, Fact, Figure, Legend, MapTypeSwitch, Pill, TONES, useTones } from '@/kit';
import { BarChart, LineChart } from '@/kit/figures/charts';
import { Donut, Ring } from '@/kit/figures/ring';
import type { MapType } from '@/platform/map/types';

const DAYS = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'];
/**
 * One value for each label in `DAYS`. Sunday's 0 shows a day without a bar beside the 63 of
 * Friday.
 */
const LITRES = [42, 38, 51, 47, 63, 12, 0];
/**
 * The chart draws a band from 15 below to 8 above: Wednesday's 45 gives 30 to 53. Thursday's 90
 * reaches 98, still under the chart's `max` of 100.
 */
const LEVELS = [80, 62, 45, 90, 71, 66, 66];
/**
 * Three days of minutes, 3 * 24 * 60 = 4320, to try a line with far more points than a screen has
 * room for. The hour in a label starts again each day: minute 1500 is hour 25, shown as '1h'.
 */
const MINUTES = Array.from({ length: 4320 }, (_, minute) => minute);
/**
 * The values add up to 10, so the parts are 50, 30 and 20 percent. Ring and legend take the same
 * array, which keeps their colours together.
 */
const PAYMENTS = [
  { name: 'Cash', value: 5, color: TONES.green },
  { name: 'Card', value: 3, color: TONES.blue },
  { name: 'Transfer', value: 2, color: TONES.violet },
];

/**
 * The second bar chart mixes gains, losses below zero and a NaN for a value that is not there; the
 * two after it have only zeros and no series at all. In the last line chart 'Outside' swings
 * between 20 and 32 about once a day, while 'Cold room' stays between -5 and -3 but for a single
 * point of 14 at minute 2000.
 */
export function KitFigures() {
  return (
    <>
      <Readings />
      <Chips />
      <Card title="Rings">
        <View style={styles.line}>
          <Ring label="Online" rate={76} size={104} stroke={11}>
            <Figure size="small" label="Online" value="76%" style={styles.middle} />
          </Ring>
          <Donut label="Payments" parts={PAYMENTS} size={90} stroke={12} />
          <Ring half label="Fuel" rate={30} size={64} stroke={7} />
        </View>
        <Legend items={PAYMENTS} />
      </Card>
      <Card title="Bar charts">
        <BarChart label="Consumption" labels={DAYS} series={[{ values: LITRES }]} showValues />
        <BarChart
          label="Refills"
          labels={DAYS}
          series={[
            { name: 'Refills', values: [0, 0, 0, 55, 0, 20, 0], color: TONES.green },
            { name: 'Losses', values: [0, -8, 0, 0, -15, 0, NaN], color: TONES.red },
          ]}
          format={(litres) => `${litres} L`}
        />
        <BarChart label="Consumption" labels={DAYS} series={[{ values: DAYS.map(() => 0) }]} height={70} />
        <BarChart label="Consumption" labels={[]} series={[]} />
      </Card>
      <Card title="Line charts">
        <LineChart
          label="Level"
          labels={DAYS}
          series={[{ values: LEVELS, color: TONES.amber }]}
          band={{ low: LEVELS.map((level) => level - 15), high: LEVELS.map((level) => level + 8) }}
          max={100}
          format={(level) => `${level}%`}
        />
        <LineChart
          label="Temperature"
          labels={MINUTES.map((minute) => `${Math.floor(minute / 60) % 24}h`)}
          series={[
            { name: 'Outside', values: MINUTES.map((minute) => 26 - 6 * Math.cos(minute / 229)), color: TONES.orange },
            { name: 'Cold room', values: MINUTES.map((minute) => (minute === 2000 ? 14 : Math.sin(minute / 40) - 4)) },
          ]}
        />
      </Card>
    </>
  );
}

/**
 * The first figure is given a surface from the theme, so it follows light and dark; the two beside
 * it are given none.
 */
function Readings() {
  const { surfaceSecondary } = useTones().colors;
  return (
    <Card title="Facts and figures">
      <View style={styles.line}>
        <Fact glyph="user" text="A. Mbarga" />
        <Fact glyph="clock" glyphColor={TONES.amber} text="12 min" />
        <Fact small bold glyph="warning" color={TONES.red} text="Overspeed" />
        <Fact small label="Fuel" glyph="fuelpump" tint={TONES.green} text="48 L" />
        <Pill small title="ACC" color={TONES.green} />
      </View>
      <View style={styles.row}>
        <Figure label="Distance" value={214} unit="km" glyph="travel_plan" surface={surfaceSecondary} />
        <Figure size="large" label="Score" value={82} color={TONES.green} note="Good" />
        <Figure size="small" label="Trips" value={6} />
      </View>
    </Card>
  );
}

/**
 * The three rows differ in variant but share `moving`, so a press in one row changes the choice in
 * all of them. The tiles get no radiogroup role.
 */
function Chips() {
  const [moving, setMoving] = useState(true);
  const [mapType, setMapType] = useState<MapType>('standard');
  return (
    <Card title="Chips">
      {(['soft', 'strong', 'tile'] as const).map((variant) => (
        <View key={variant} role={variant === 'tile' ? undefined : 'radiogroup'} style={styles.row}>
          <Chip variant={variant} title="All" count={60} chosen={!moving} onPress={() => setMoving(false)} />
          <Chip
            variant={variant}
            title="Moving"
            count={23}
            color={TONES.green}
            chosen={moving}
            onPress={() => setMoving(true)}
          />
        </View>
      ))}
      <View style={styles.line}>
        <MapTypeSwitch mapType={mapType} onChange={setMapType} />
      </View>
    </Card>
  );
}

/**
 * `line` lets its parts wrap on a narrow screen, `row` keeps them side by side. `middle` stops the
 * figure inside the ring from growing.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12, paddingVertical: 8 },
  row: { flexDirection: 'row', gap: 8 },
  middle: { flexGrow: 0 },
});
