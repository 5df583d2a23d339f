import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Fact, IconButton, Text, useTones } from '@/kit';

import type { AdminStatus, AdminVehicle } from '../socket/types';
import { STATES } from './server_state';

interface StatusBarProps {
  status: AdminStatus;
  devices: readonly AdminVehicle[];
  refreshing: boolean;
  onRefresh: () => void;
}

/** Below the header: the connection to the server, and how many of the account's devices are connected to it. */
export function StatusBar({ status, devices, refreshing, onRefresh }: StatusBarProps) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  const { label, color } = STATES[status];
  const linked = devices.filter((device) => device.linked).length;
  return (
    <View style={[styles.bar, { backgroundColor: colors.surface }]}>
      <Text accessibilityLiveRegion="polite" variant="caption" weight="bold" color={ink(color)} style={styles.state}>
        {t(label)}
      </Text>
      <Fact glyph="signal" text={`${linked}/${devices.length} ${t('connected')}`} />
      <IconButton glyph="refresh" label="Refresh" size={16} color={quiet} busy={refreshing} onPress={onRefresh} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingRight: 4 },
  state: { flex: 1 },
});
