/*
 * Draws a vehicle record as figures, input tiles, an address line and facts, and a list of log
 * entries as coloured lines. The components hold no state and fetch nothing: the parent passes in
 * a record or a log, and a new one shows on the next render. Fields may be absent, so fallbacks
 * are chosen here, right before drawing.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/theme/icon';
import { Fact, Figure, Text, TONES, useTones } from '@/kit';

import type { VehicleRecord } from '../api/vehicles';
import { FormattedLoc } from '../shared/formatted_loc';
import { InputTile } from '../shared/input_tile';
import { speedText } from '../shared/readings';
import type { LogEntry } from './live_vehicle';
import { followedColor } from './news';

interface VehicleProps {
  vehicle: VehicleRecord;
}

/** Speed, distance, fuel and satellites. */
export function Figures({ vehicle }: VehicleProps) {
  const { surface } = useTones().colors;
  const { spe, pw = {} } = vehicle;
  // Defaults step in for undefined only. Fuel falls back to -1, not 0, so that an empty tank reads
  // "0" while a tank without a reading shows "--".
  const { dist = 0, fuel = -1, unit, sat = 0, satView = 0 } = pw;
  return (
    <View style={styles.row}>
      <Figure
        surface={surface}
        glyph="speedometer"
        label="Speed"
        value={speedText(spe)}
        unit="km/h"
        color={followedColor(vehicle)}
      />
      <Figure
        surface={surface}
        glyph="travel_plan"
        label="Distance"
        value={dist.toFixed(1)}
        unit="km"
        color={TONES.blue}
      />
      <Figure
        surface={surface}
        glyph="fuelpump"
        label="Fuel"
        value={fuel < 0 ? '--' : Math.round(fuel)}
        unit={unit || 'L'}
        color={TONES.amber}
      />
      <Figure surface={surface} glyph="satellite2" label="SAT" value={`${sat}/${satView}`} color={TONES.violet} />
    </View>
  );
}

export function Inputs({ vehicle: { pw } }: VehicleProps) {
  // Without `pw` there are no tiles at all, whereas `Figures` still draws its row from defaults.
  if (!pw) return null;
  // An input is on only at exactly 1; 0 or a missing field shows as off. The battery lights above
  // 11: 12.64 reads "12.6V" and is on, 11 is off, and a missing value reads "0.0V".
  const { acc, eng, gprs, vbatt = 0 } = pw;
  return (
    <View style={styles.row}>
      <InputTile stacked width="22%" icon="key" label="ACC" isOn={acc === 1} />
      <InputTile stacked width="22%" icon="engine" label="Engine" isOn={eng === 1} />
      <InputTile stacked width="22%" icon="signal" label="GPRS" isOn={gprs === 1} />
      <InputTile stacked width="22%" icon="battery" name={`${vbatt.toFixed(1)}V`} isOn={vbatt > 11} />
    </View>
  );
}

/** Where the vehicle is, since when, and who drives it. */
export function Whereabouts({ vehicle }: VehicleProps) {
  const { colors, ink } = useTones();
  // `||` below also passes over empty strings: `loc` goes before `adr`, and `sdt` before `dt`
  // before "---".
  const { loc, adr, zone, sdt, dt, drv } = vehicle;
  return (
    <>
      <View style={[styles.address, { backgroundColor: colors.surface }]}>
        <Icon name="trips_maps" size={16} color={ink(TONES.blue)} />
        <View style={styles.place}>
          <FormattedLoc text={loc || adr} color={colors} />
        </View>
      </View>
      <View style={styles.facts}>
        {zone ? <Fact glyph="trips_maps" text={zone} color={TONES.green} /> : null}
        {zone ? <Dot /> : null}
        <Fact glyph="clock" text={sdt || dt || '---'} />
        {drv ? <Dot /> : null}
        {drv ? <Fact glyph="user" text={drv} /> : null}
      </View>
    </>
  );
}

/**
 * Drawn only along with the optional fact beside it, so no separator is left dangling. Hidden from
 * screen readers.
 */
const Dot = () => (
  <Text aria-hidden variant="caption" tone="quiet">
    •
  </Text>
);

/**
 * Looked up by an entry's `kind`; a new kind needs its colour here, or its dot stays invisible.
 */
const KIND_COLORS = { ALM: TONES.red, TRK: TONES.blue, POS: TONES.green };

/** What the socket last said about the vehicle. */
export function SocketLog({ log }: { log: readonly LogEntry[] }) {
  // Entries appear in the order of `log`. `id` is the React key and must be unique within it.
  return (
    <View style={styles.log}>
      {log.map(({ id, kind, time, detail }) => (
        <View key={id} style={styles.entry}>
          <View style={[styles.kind, { backgroundColor: KIND_COLORS[kind] }]} />
          <Text variant="note" tone="quiet" style={styles.time}>
            {time}
          </Text>
          <Text numberOfLines={1} variant="note" style={styles.detail}>
            {detail}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 6 },
  address: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 40,
    paddingHorizontal: 12,
    paddingVertical: 7,
    borderRadius: 8,
  },
  place: { flex: 1, minWidth: 0 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 6, rowGap: 2, paddingHorizontal: 4 },
  log: { gap: 1 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 7, paddingHorizontal: 4 },
  kind: { width: 6, height: 6, borderRadius: 3 },
  time: { fontFamily: 'monospace' },
  detail: { flex: 1 },
});
