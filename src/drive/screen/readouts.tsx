/*
 * Turns the live parts of a drive session into what the screen reads out: speed and limit, the
 * current zone, and the tracker's inputs. Each component subscribes for itself through useLive, so
 * a change redraws only those that read the changed part. While the tab is out of view they stop
 * listening.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { zoneColor } from '@/fleet/shared/geozone_shape';
import { Text, TONES, useTones } from '@/kit';

import type { DriveSession } from '../session/drive_session';
import { shownSpeed, speedLimit } from '../session/readings';
import { useLive } from './use_live';

/** What gauge, limit and marker show. */
export function useSpeed(session: DriveSession) {
  const record = useLive(session.record);
  const zone = useLive(session.zones.current);
  const isStatic = useLive(session.isStatic);
  // Both values depend on the record, and the limit on the zone as well, so they are worked out
  // together from one render's readings.
  return { speed: shownSpeed(record, isStatic), limit: speedLimit(zone, record) };
}

export function ZoneBar({ session }: { session: DriveSession }) {
  const t = useT();
  const { colors } = useTones();
  // The zone found by the session comes first, then the name in the record, then 'No zone'. An
  // empty name in the record counts as none, because of the ||.
  const zone = useLive(session.zones.current);
  const record = useLive(session.record);
  return (
    <View style={[styles.zone, { backgroundColor: colors.surface }]}>
      {zone && <View style={[styles.dot, { backgroundColor: zoneColor(zone.color) }]} />}
      <Text numberOfLines={1} variant="small" weight={zone ? 'bold' : undefined} tone={zone ? undefined : 'quiet'}>
        {zone ? zone.name : record?.zone || t('No zone')}
      </Text>
    </View>
  );
}

/**
 * Exclusive, and compared before rounding: 11.4 reads "11V" and is lit, 10.6 also reads "11V" but
 * stays dark.
 */
const CHARGED = 11;

/** The tracker's inputs. */
export function InputBar({ session }: { session: DriveSession }) {
  // Until a record with inputs has come, the bar takes no room at all.
  const pw = useLive(session.record)?.pw;
  if (!pw) return null;
  // Inputs without a voltage read "0V" and unlit.
  const { vbatt = 0 } = pw;
  return (
    <View style={styles.inputs}>
      <Input label="ACC" isOn={pw.acc === 1} />
      <Input label="ENG" isOn={pw.eng === 1} />
      <Input label="GPRS" isOn={pw.gprs === 1} />
      <Input label={`${vbatt.toFixed(0)}V`} isOn={vbatt > CHARGED} />
    </View>
  );
}

/**
 * Grouped into one element for the screen reader, which hears the state in words, as the colour
 * alone would tell it nothing.
 */
function Input({ label, isOn }: { label: string; isOn: boolean }) {
  const t = useT();
  const { colors, ink, quiet } = useTones();
  return (
    <View
      accessible
      role="img"
      accessibilityLabel={`${label}: ${t(isOn ? 'On' : 'Off')}`}
      style={[styles.input, { backgroundColor: colors.surface }]}
    >
      <View style={[styles.dot, { backgroundColor: isOn ? TONES.green : colors.border }]} />
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={1.2}
        variant="caption"
        weight="bold"
        color={isOn ? ink(TONES.green) : quiet}
      >
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  zone: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 34,
    marginHorizontal: 12,
    paddingHorizontal: 12,
    borderRadius: 10,
  },
  dot: { width: 9, height: 9, borderRadius: 5 },
  inputs: { flexDirection: 'row', gap: 6, marginHorizontal: 12 },
  input: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 30,
    borderRadius: 8,
  },
});
