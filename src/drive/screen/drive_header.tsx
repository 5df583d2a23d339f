import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useEachSecond } from '@/core/time/each_second';
import { secondsSince } from '@/core/time/since';
import { VehicleTagComponent } from '@/fleet/shared/vehicle_tag';
import { fmtAmount, Text, TEXT_SIZES, TONES, useTones } from '@/kit';

import { gpsQuality } from '../gps/drive_gps';
import type { Drive, DriveSession } from '../session/drive_session';
import { trackerAccuracy } from '../session/readings';
import { useLive } from './use_live';

interface DriveHeaderProps {
  session: DriveSession;
  drive: Drive;
  /** A button at its end. */
  children?: ReactNode;
}

/** Who drives, for how long and how well. */
export function DriveHeader({ session, drive, children }: DriveHeaderProps) {
  const { colors } = useTones();
  return (
    <View style={styles.header}>
      <View style={styles.name}>
        <VehicleTagComponent tag={drive.tag} style={styles.tag} color={colors.text} />
        <View style={styles.figures}>
          <GpsBars session={session} drive={drive} />
          <Elapsed key={drive.startedAt} since={drive.startedAt} />
          <Distance session={session} />
        </View>
      </View>
      <Score session={session} />
      {children}
    </View>
  );
}

function GpsBars({ session, drive }: DriveHeaderProps) {
  const t = useT();
  const { quiet } = useTones();
  const phoneAccuracy = useLive(session.accuracy);
  const record = useLive(session.record);
  const { level, label, color } = gpsQuality(drive.kind === 'phone' ? phoneAccuracy : trackerAccuracy(record?.pw));
  return (
    <View accessible role="img" accessibilityLabel={`GPS: ${t(label)}`} style={styles.bars}>
      {[1, 2, 3, 4].map((bar) => (
        <View
          key={bar}
          style={[styles.bar, { height: 4 + 3 * bar, backgroundColor: bar <= level ? color : `${quiet}40` }]}
        />
      ))}
    </View>
  );
}

function Elapsed({ since }: { since: number }) {
  const [seconds] = useState(() => secondsSince(since));
  const elapsed = useEachSecond(() => elapsedText(seconds()));
  return (
    <Text maxFontSizeMultiplier={1.2} variant="small" weight="semibold" tone="quiet" style={styles.figure}>
      {elapsed}
    </Text>
  );
}

/** "7:09" for minutes and seconds, "1h05" from an hour on. */
export function elapsedText(seconds: number) {
  const two = (value: number) => String(value % 60).padStart(2, '0');
  const minutes = Math.floor(seconds / 60);
  return minutes < 60 ? `${minutes}:${two(seconds)}` : `${Math.floor(minutes / 60)}h${two(minutes)}`;
}

function Distance({ session }: { session: DriveSession }) {
  const { ink } = useTones();
  const km = useLive(session.distance);
  return (
    <Text maxFontSizeMultiplier={1.2} variant="small" weight="bold" color={ink(TONES.blue)} style={styles.figure}>
      {fmtAmount(km ?? 0, { decimals: km === undefined ? 0 : 1, unit: 'km' })}
    </Text>
  );
}

const scoreColor = (score: number) => (score >= 80 ? TONES.green : score >= 60 ? TONES.amber : TONES.red);

function Score({ session }: { session: DriveSession }) {
  const t = useT();
  const { ink } = useTones();
  const score = useLive(session.score);
  const color = scoreColor(score);
  return (
    <View
      accessible
      role="img"
      accessibilityLabel={`${t('Score')} ${score}`}
      style={[styles.score, { backgroundColor: `${color}26` }]}
    >
      <Text maxFontSizeMultiplier={1.2} variant="small" weight="heavy" color={ink(color)} style={styles.figure}>
        {score}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48, paddingLeft: 14, paddingRight: 8 },
  // The registration has a line of its own: it must be readable beside any distance.
  name: { flex: 1, minWidth: 0 },
  figures: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  tag: { fontSize: TEXT_SIZES.body, fontWeight: 'bold' },
  bars: { flexDirection: 'row', alignItems: 'flex-end', gap: 2 },
  bar: { width: 4, borderRadius: 1 },
  figure: { fontVariant: ['tabular-nums'] },
  score: { minWidth: 36, alignItems: 'center', paddingHorizontal: 8, paddingVertical: 4, borderRadius: 10 },
});
