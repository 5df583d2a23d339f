import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useNetworkStatus } from '@/core/server/network_status';
import { TONES } from '@/core/theme/tones';
import { formatTime } from '@/core/time/days';
import { Text } from '@/kit/look/text';

import type { VehicleRecord } from '../../api/vehicles';
import { useVehicles } from '../../shared/vehicle_provider';

/** Two reads of the fleet have failed by then. */
const OLD_AFTER = 75_000;
/** How long the first read may take before what the device kept is marked as old. */
const FIRST_READ = 6_000;

/** Says that the phone is offline, or from when the vehicles shown are. */
export function FleetNotice() {
  const t = useT();
  const isOnline = useNetworkStatus();
  const { vehicles, lastFetchAt } = useVehicles();
  const isOld = useIsOld(lastFetchAt);
  if (!isOnline) return <Notice text={t('Offline')} color={TONES.red} />;
  if (!isOld) return null;
  const since = lastFetchAt ? formatTime(new Date(lastFetchAt)) : newestFix(vehicles);
  return <Notice text={since ? `${t('Last update')} ${since}` : t('Cannot contact server.')} color="#b45309" />;
}

function Notice({ text, color }: { text: string; color: string }) {
  return (
    <View role="status" style={[styles.notice, { backgroundColor: color }]}>
      <Text numberOfLines={2} maxFontSizeMultiplier={1.3} variant="caption" weight="bold" tone="white">
        {text}
      </Text>
    </View>
  );
}

function useIsOld(lastFetchAt: number) {
  const [old, setOld] = useState<number>();
  useEffect(() => {
    const wait = lastFetchAt ? lastFetchAt + OLD_AFTER - Date.now() : FIRST_READ;
    const timer = setTimeout(() => setOld(lastFetchAt), Math.max(0, wait));
    return () => clearTimeout(timer);
  }, [lastFetchAt]);
  return old === lastFetchAt;
}

/** Day and time of the newest position, when these vehicles were last read in an earlier run. */
function newestFix(vehicles: readonly VehicleRecord[]) {
  const newest = vehicles.reduce((last, { dt = '' }) => (dt > last ? dt : last), '');
  return newest.slice(5, 16);
}

const styles = StyleSheet.create({
  notice: {
    flexShrink: 1,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: 12,
    boxShadow: '0 1px 4px #00000033',
  },
});
