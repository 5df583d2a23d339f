import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useNetworkStatus } from '@/core/server/network_status';
import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';
import { getConnectionStatus, type ConnectionStatus } from '@/fleet/api/history';
import { ConnectionChartModal } from '@/fleet/shared/connection/connection_chart';
import { averageRate } from '@/fleet/shared/connection/connection_rate';
import { Figure, InfoRow, LoadedView, Panel, Screen, TONES, useTones } from '@/kit';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';

import { connectedShare } from './rate';
import { RateCard } from './rate_card';

const POLL_SECONDS = 15;

/** How much of the account's fleet is connected, now and over the last day. */
export function ServerMonitoringScreen() {
  const t = useT();
  const isOnline = useNetworkStatus();
  // The server may have no figures: that is an answer too.
  const loaded = useLoad('connections', async () => ({ status: await getConnectionStatus() }));
  usePoll(loaded, POLL_SECONDS * 1000);

  return (
    <Screen
      title={t('Server monitoring')}
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
      actions={
        <>
          <NetworkDot isOnline={isOnline} />
          <FavoriteButton fav={makeFav('ServerMonitoring')} />
        </>
      }
    >
      <LoadedView of={loaded} withReason>
        {({ status }) => (
          <>
            <Connections status={status} />
            <Panel>
              <View style={styles.about}>
                <InfoRow
                  label="Client network"
                  value={t(isOnline ? 'Connected' : 'Disconnected')}
                  color={isOnline ? TONES.green : TONES.red}
                />
                <InfoRow label="Auto-refresh" value={`${POLL_SECONDS}s`} />
              </View>
            </Panel>
          </>
        )}
      </LoadedView>
    </Screen>
  );
}

function NetworkDot({ isOnline }: { isOnline: boolean }) {
  const t = useT();
  return (
    <View
      role="img"
      accessibilityLabel={`${t('Client network')}: ${t(isOnline ? 'Connected' : 'Disconnected')}`}
      style={[styles.dot, { backgroundColor: isOnline ? TONES.green : TONES.red }]}
    />
  );
}

const NO_FIGURES: ConnectionStatus = { online: 0, fleet: 0, chart: [] };

function Connections({ status }: { status: ConnectionStatus | null }) {
  const t = useT();
  const { colors, tint } = useTones();
  const [isOpen, setOpen] = useState(false);
  const { online, fleet, chart } = status ?? NO_FIGURES;
  const tile = { size: 'large', surface: colors.surface, style: styles.tile } as const;
  return (
    <>
      <RateCard
        label="Connection rate"
        rate={connectedShare(online, fleet)}
        note={t('Tap to view 24h chart')}
        onPress={() => setOpen(true)}
      />
      <View style={styles.line}>
        <Figure {...tile} label="Online" value={online} glyph="checkmark-circle" glyphColor={TONES.green} />
        <Figure
          {...tile}
          label="Offline"
          value={Math.max(0, fleet - online)}
          glyph="cancel-circle"
          glyphColor={TONES.gray}
        />
      </View>
      <View style={styles.line}>
        <Figure {...tile} label="Total fleet" value={fleet} glyph="road-truck" glyphColor={tint} />
        <Figure
          {...tile}
          label="24h average"
          value={`${Math.round(averageRate({ online, fleet, chart }))}%`}
          glyph="clock"
          glyphColor={TONES.amber}
        />
      </View>
      <ConnectionChartModal visible={isOpen} onClose={() => setOpen(false)} initialStatus={status} />
    </>
  );
}

const styles = StyleSheet.create({
  dot: { width: 10, height: 10, borderRadius: 5, marginHorizontal: 6 },
  line: { flexDirection: 'row', gap: 12 },
  tile: { paddingVertical: 14 },
  // Above the first row there is nothing to part it from.
  about: { paddingHorizontal: 14, marginTop: -1 },
});
