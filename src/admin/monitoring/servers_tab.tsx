import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import {
  Badge,
  Button,
  CardText,
  Empty,
  Figure,
  List,
  Panel,
  RateBar,
  RecordCard,
  SectionTitle,
  Text,
  TONES,
} from '@/kit';

import type { AdminServer, SystemStatusEntry } from '../socket/types';
import type { AdminMonitoring } from '../socket/use_admin_monitoring';
import { useLink } from '../socket/use_link';
import { loadColor } from './server_state';

/** The servers that carry the platform, and what runs on them. */
export function ServersTab({ server }: { server: AdminMonitoring }) {
  const t = useT();
  const whenLinked = useLink();
  const { servers, systemStatus, refreshPool } = server;
  return (
    <List
      data={servers}
      keyOf={({ ip }) => ip}
      cards
      renderItem={(one) => <ServerCard server={one} />}
      empty={<Empty glyph="meter" title={t('No pool data (admin only)')} />}
      header={
        <View style={styles.refresh}>
          <Button title={t('Refresh pool')} variant="secondary" onPress={() => whenLinked(refreshPool)} />
        </View>
      }
      footer={
        systemStatus.length ? (
          <View style={styles.status}>
            <SectionTitle title={t('Plugins & drivers')} />
            <Panel style={styles.entries}>
              {systemStatus.map((entry) => (
                <StatusRow key={`${entry.type}:${entry.name}`} entry={entry} />
              ))}
            </Panel>
          </View>
        ) : undefined
      }
    />
  );
}

function ServerCard({ server }: { server: AdminServer }) {
  const t = useT();
  const { name, ip, online, cpu, count, ramUsed, ramFree, ramMax, ramTotalFree } = server;
  const memory = (
    [
      { label: 'Used', value: ramUsed },
      { label: 'Free', value: ramFree },
      { label: 'Max', value: ramMax },
      { label: 'Avail', value: ramTotalFree },
    ] as const
  ).flatMap(({ label, value: written }) => {
    const [value, unit] = (written ?? '').split(' ');
    return value ? [{ label, value, unit }] : [];
  });
  return (
    <RecordCard
      title={name}
      subtitle={ip}
      pill={online ? { title: t('Online'), color: TONES.green } : { title: t('Offline'), color: TONES.red }}
    >
      {cpu !== undefined && (
        <View style={styles.load}>
          <Text variant="caption" weight="semibold">
            CPU
          </Text>
          <View style={styles.bar}>
            <RateBar label="CPU" rate={cpu} color={loadColor(cpu)} />
          </View>
          <Text variant="caption" weight="semibold">{`${cpu}%`}</Text>
        </View>
      )}
      {memory.length > 0 && (
        <View style={styles.memory}>
          {memory.map((figure) => (
            <Figure key={figure.label} {...figure} size="small" />
          ))}
        </View>
      )}
      {count !== undefined && <CardText lines={1}>{`${count} ${t('connected')}`}</CardText>}
    </RecordCard>
  );
}

function StatusRow({ entry: { type, name, total, active } }: { entry: SystemStatusEntry }) {
  const color = !active ? TONES.gray : type === 'PLUG' ? TONES.amber : TONES.green;
  return (
    <View style={styles.entry}>
      <Badge dot color={color} />
      <Text numberOfLines={1} variant="caption" style={styles.name}>
        {name}
      </Text>
      {total > 0 && (
        <Text variant="caption" weight="bold" tone="quiet">
          {total}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  refresh: { marginHorizontal: 12, marginTop: 12 },
  status: { marginHorizontal: 12, marginTop: 10 },
  load: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  bar: { flex: 1 },
  memory: { flexDirection: 'row' },
  entries: { paddingHorizontal: 14, paddingVertical: 6 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 32 },
  name: { flex: 1 },
});
