import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import type { PartnerAccount } from '@/core/session/partner_accounts';
import { useAuth } from '@/core/session/session';
import { Empty, Figure, ListRow, LoadedView, Panel, RateBar, Screen, SectionTitle, Text, TONES, useTones } from '@/kit';

import { connectedShare } from '../connections/rate';
import { RateCard } from '../connections/rate_card';
import { useClientAccounts } from './client_accounts';
import { figuresOf, topClients } from './client_figures';

type Props = ScreenProps<'PartnerDashboard'>;

/** A partner's clients at a glance. */
export function PartnerDashboardScreen({ navigation }: Props) {
  const t = useT();
  const isPartner = useAuth().user?.partner === 1;
  const clients = useClientAccounts(isPartner);
  const title = t('Partner dashboard');
  if (!isPartner)
    return (
      <Screen title={title}>
        <Empty glyph="warning" title={t('Partner account required.')} />
      </Screen>
    );
  return (
    <Screen title={title} onRefresh={clients.reload} refreshing={clients.loading}>
      <LoadedView of={clients} withReason empty={<Clients clients={[]} navigation={navigation} />}>
        {(known) => <Clients clients={known} navigation={navigation} />}
      </LoadedView>
    </Screen>
  );
}

function Clients({ clients, navigation }: { clients: readonly PartnerAccount[] } & Pick<Props, 'navigation'>) {
  const t = useT();
  const { colors, tint } = useTones();
  const { active, connected, expired, locked, offline, vehicles } = figuresOf(clients);
  const tile = { size: 'large', surface: colors.surface, style: styles.tile } as const;
  return (
    <>
      <RateCard
        label="Fleet connection rate"
        rate={connectedShare(connected, vehicles)}
        note={`${connected}/${vehicles} ${t('vehicles online')}`}
        onPress={() => navigation.navigate('ServerMonitoring')}
      />
      <View style={styles.line}>
        <Figure {...tile} label="Clients" value={clients.length} glyph="users1" glyphColor={tint} />
        <Figure {...tile} label="Vehicles" value={vehicles} glyph="road-truck" glyphColor={TONES.blue} />
        <Figure {...tile} label="Active" value={active} glyph="checkmark-circle" glyphColor={TONES.green} />
      </View>
      <View style={styles.line}>
        <Figure {...tile} label="Expired" value={expired} glyph="warning" glyphColor={TONES.amber} />
        <Figure {...tile} label="Locked" value={locked} glyph="cancel-circle" glyphColor={TONES.red} />
        <Figure {...tile} label="Offline veh." value={offline} glyph="signal" glyphColor={TONES.gray} />
      </View>
      {clients.length > 0 && <TopClients clients={topClients(clients)} />}
      <Panel>
        <ListRow
          glyph="users1"
          title={t('Manage clients')}
          subtitle={t('View all accounts and switch')}
          onPress={() => navigation.navigate('AccountSwitch')}
        />
      </Panel>
    </>
  );
}

function TopClients({ clients }: { clients: readonly PartnerAccount[] }) {
  const t = useT();
  const most = clients[0]?.cnt || 1;
  return (
    <View>
      <SectionTitle title={t('TOP CLIENTS')} />
      <Panel style={styles.top}>
        {clients.map(({ cnt, id, nm, on }, place) => (
          <View key={id} style={styles.client}>
            <View style={styles.names}>
              <Text numberOfLines={1} variant="small" style={styles.name}>{`${place + 1}. ${nm}`}</Text>
              <Text variant="small" weight="bold">{`${on}/${cnt}`}</Text>
            </View>
            <RateBar name={nm} rate={(cnt / most) * 100} color={clientColor(connectedShare(on, cnt))} />
          </View>
        ))}
      </Panel>
    </View>
  );
}

/** One client has few vehicles: less than half of them connected is bad. */
const clientColor = (rate: number) => (rate >= 80 ? TONES.green : rate >= 50 ? TONES.amber : TONES.red);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 12 },
  tile: { paddingVertical: 14 },
  top: { padding: 14, gap: 12 },
  client: { gap: 5 },
  names: { flexDirection: 'row', gap: 10 },
  name: { flex: 1, minWidth: 0 },
});
