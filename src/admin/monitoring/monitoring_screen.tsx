import { useEffect, useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { Badge, IconButton, Loading, Screen, TabBar, TONES, useTones } from '@/kit';
import { Kept } from '@/kit/frame/kept';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';

import type { AdminVehicle } from '../socket/types';
import { useAdminMonitoring } from '../socket/use_admin_monitoring';
import { useLink } from '../socket/use_link';
import { AlertsSheet } from './alerts_sheet';
import { ConsoleTab } from './console_tab';
import { LiveTab } from './live_tab';
import { STATES } from './server_state';
import { ServersTab } from './servers_tab';
import { StatusBar } from './status_bar';

type Tab = 'live' | 'console' | 'servers';

const TABS = [
  { value: 'live', label: 'Live', icon: 'mobile3' },
  { value: 'console', label: 'Console', icon: 'profile' },
] as const;
const SERVERS = { value: 'servers', label: 'Diagnostic', icon: 'tools' } as const;

/** The trackers of one client account as the server sees them, and what can be said to them and to the server. */
export function MonitoringScreen({ route: { params }, navigation }: ScreenProps<'Monitoring'>) {
  const t = useT();
  const { quiet, ink } = useTones();
  const server = useAdminMonitoring(params?.accountId);
  const { status, isAdmin, vehicles, servers, requestVehicles, sendDeviceCmd } = server;
  const [chosen, setTab] = useState<Tab>('live');
  const [filter, setFilter] = useState({ search: '', onlyLinked: false });
  const [target, setTarget] = useState<AdminVehicle>();
  const [isTargetAlone, setTargetAlone] = useState(false);
  const [typed, setTyped] = useState('');
  const [showsAlerts, setShowsAlerts] = useState(false);
  const { refreshing, refresh } = useRefresh(() => requestVehicles(params?.accountId));

  const aimAt = (device?: AdminVehicle) => {
    setTarget(device);
    setTargetAlone(false);
  };
  const openConsole = (device: AdminVehicle) => {
    aimAt(device);
    setTab('console');
  };
  const command = (device: AdminVehicle, text: string) => {
    // What is typed next is for the same device, not for one chosen earlier.
    openConsole(device);
    sendDeviceCmd(device.vindex, text);
  };
  const showMore = (device: AdminVehicle) => {
    setTarget(device);
    const { vindex, tag, serial, model, linked } = device;
    navigation.navigate('DeviceDiagnostic', { vindex, tag, serial, model, linked });
  };
  const alerts = server.failedLogins.length + server.airtimeChecks.length;
  // Another user may have come who is shown two tabs only.
  const tab = chosen === 'servers' && !isAdmin ? 'live' : chosen;
  const isOpening = status === 'connecting' || status === 'authenticating';
  const isWaiting = isOpening && tab !== 'console' && vehicles.length + servers.length === 0;

  return (
    <Screen
      title={params?.accountName || t('Monitoring')}
      sign={<Badge dot color={STATES[status].color} />}
      actions={
        <>
          <IconButton
            glyph="bell1"
            label="Pending & airtime"
            count={alerts}
            color={alerts ? ink(TONES.amber) : quiet}
            onPress={() => setShowsAlerts(true)}
          />
          {/* The way back to here leads over the choice of an account. */}
          <FavoriteButton fav={makeFav('MonitoringAccounts')} />
        </>
      }
      bar={
        <>
          <StatusBar status={status} devices={vehicles} refreshing={refreshing} onRefresh={refresh} />
          <TabBar tabs={isAdmin ? [...TABS, SERVERS] : TABS} value={tab} onChange={setTab} />
        </>
      }
      scroll={false}
    >
      {isWaiting && <Loading />}
      {!isWaiting && (
        <Kept isShown={tab === 'live'}>
          <LiveTab
            isShown={tab === 'live'}
            devices={vehicles}
            filter={filter}
            onFilter={setFilter}
            refreshing={refreshing}
            onRefresh={refresh}
            onOpen={openConsole}
            onCommand={command}
            onMore={showMore}
          />
        </Kept>
      )}
      {tab === 'console' && (
        <ConsoleTab
          server={server}
          target={vehicles.find(({ vindex }) => vindex === target?.vindex) ?? target}
          isTargetAlone={isTargetAlone}
          onTargetAlone={setTargetAlone}
          onForget={() => aimAt()}
          typed={typed}
          onType={setTyped}
        />
      )}
      {tab === 'servers' && !isWaiting && <ServersTab server={server} />}
      <AlertsSheet visible={showsAlerts} server={server} onClose={() => setShowsAlerts(false)} />
    </Screen>
  );
}

const REFRESHES_FOR = 1500;

/** The server sends the devices one by one, and doesn't say which is the last. */
function useRefresh(ask: () => void) {
  const whenLinked = useLink();
  const [refreshing, setRefreshing] = useState(false);
  useEffect(() => {
    if (!refreshing) return;
    const timer = setTimeout(() => setRefreshing(false), REFRESHES_FOR);
    return () => clearTimeout(timer);
  }, [refreshing]);
  const refresh = () =>
    whenLinked(() => {
      ask();
      setRefreshing(true);
    });
  return { refreshing, refresh };
}
