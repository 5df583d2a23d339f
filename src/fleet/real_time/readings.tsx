import { StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useTones } from '@/kit';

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
  const { spe, pw = {} } = vehicle;
  const { dist = 0, fuel = -1, unit, sat = 0, satView = 0 } = pw;
  return (
    <View style={styles.row}>
      <Figure icon="speedometer" label="Speed" value={speedText(spe)} unit="km/h" color={followedColor(vehicle)} />
      <Figure icon="travel_plan" label="Distance" value={dist.toFixed(1)} unit="km" color="#3b82f6" />
      <Figure
        icon="fuelpump"
        label="Fuel"
        value={fuel < 0 ? '--' : Math.round(fuel)}
        unit={unit || 'L'}
        color="#f59e0b"
      />
      <Figure icon="satellite2" label="SAT" value={`${sat}/${satView}`} color="#8b5cf6" />
    </View>
  );
}

interface FigureProps {
  icon: string;
  label: string;
  value: string | number;
  unit?: string;
  color: string;
}

function Figure({ icon, label, value, unit, color }: FigureProps) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  const shown = ink(color);
  return (
    <View
      accessible
      accessibilityLabel={`${t(label)}: ${value} ${unit ?? ''}`}
      style={[styles.figure, { backgroundColor: colors.surface }]}
    >
      <Icon name={icon} size={icon === 'satellite2' ? 22 : 16} color={shown} style={styles.glyph} />
      <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.value, { color: shown }]}>
        {value}
        {unit ? <Text style={[styles.unit, { color: quiet }]}> {unit}</Text> : null}
      </Text>
      <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.label, { color: quiet }]}>
        {t(label)}
      </Text>
    </View>
  );
}

export function Inputs({ vehicle: { pw } }: VehicleProps) {
  if (!pw) return null;
  const { acc, eng, gprs, vbatt = 0 } = pw;
  return (
    <View style={styles.row}>
      <InputTile stacked width="22%" icon="key" label="ACC" isOn={acc === 1} />
      <InputTile stacked width="22%" icon="engine" label="Engine" isOn={eng === 1} />
      <InputTile stacked width="22%" icon="signal" label="GPRS" isOn={gprs === 1} />
      <InputTile stacked width="22%" icon="battery" label={`${vbatt.toFixed(1)}V`} isOn={vbatt > 11} />
    </View>
  );
}

/** Where the vehicle is, since when, and who drives it. */
export function Whereabouts({ vehicle }: VehicleProps) {
  const { colors, quiet, ink } = useTones();
  const { loc, adr, zone, sdt, dt, drv } = vehicle;
  return (
    <>
      <View style={[styles.address, { backgroundColor: colors.surface }]}>
        <Icon name="trips_maps" size={16} color={ink('#3b82f6')} />
        <View style={styles.place}>
          <FormattedLoc text={loc || adr} color={colors} />
        </View>
      </View>
      <View style={styles.facts}>
        {zone ? <Fact icon="trips_maps" text={zone} color={ink('#22c55e')} /> : null}
        <Fact icon="clock" text={sdt || dt || '---'} color={quiet} follows={Boolean(zone)} />
        {drv ? <Fact icon="user" text={drv} color={quiet} follows /> : null}
      </View>
    </>
  );
}

interface FactProps {
  icon: string;
  text: string;
  color: string;
  /** Another stands before it. */
  follows?: boolean;
}

function Fact({ icon, text, color, follows }: FactProps) {
  const { quiet } = useTones();
  return (
    <View style={styles.fact}>
      {follows ? <Text style={{ color: quiet }}>• </Text> : null}
      <Icon name={icon} size={11} color={color} />
      <Text numberOfLines={1} style={[styles.factText, { color }]}>
        {text}
      </Text>
    </View>
  );
}

const KIND_COLORS = { ALM: '#ef4444', TRK: '#3b82f6', POS: '#22c55e' };

/** What the socket last said about the vehicle. */
export function SocketLog({ log }: { log: readonly LogEntry[] }) {
  const { quiet, colors } = useTones();
  return (
    <View style={styles.log}>
      {log.map(({ id, kind, time, detail }) => (
        <View key={id} style={styles.entry}>
          <View style={[styles.kind, { backgroundColor: KIND_COLORS[kind] }]} />
          <Text style={[styles.time, { color: quiet }]}>{time}</Text>
          <Text numberOfLines={1} style={[styles.detail, { color: colors.text }]}>
            {detail}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 6 },
  figure: {
    flex: 1,
    minWidth: 0,
    alignItems: 'center',
    gap: 1,
    paddingVertical: 7,
    paddingHorizontal: 2,
    borderRadius: 8,
  },
  glyph: { height: 22, lineHeight: 22 },
  value: { fontSize: 16, fontWeight: '800', fontVariant: ['tabular-nums'] },
  unit: { fontSize: 10, fontWeight: '600' },
  label: { fontSize: 9, fontWeight: '600', textTransform: 'uppercase' },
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
  fact: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%' },
  factText: { flexShrink: 1, fontSize: 12 },
  log: { gap: 1 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 7, paddingHorizontal: 4 },
  kind: { width: 6, height: 6, borderRadius: 3 },
  time: { fontSize: 11, fontFamily: 'monospace' },
  detail: { flex: 1, fontSize: 11 },
});
