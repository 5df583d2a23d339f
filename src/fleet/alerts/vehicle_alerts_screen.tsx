import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { Empty, List, LoadedView, Screen, Text, TONES, useTones } from '@/kit';
import type { MapType } from '@/platform/map/types';

import { fetchAlertsSummary, fetchVehicleAlerts, type AlarmRow, type AlertsInfoRow } from '../api/alarms';
import { useVehicleName } from '../shared/vehicle_name';
import { AlarmCard } from './alarm_card';
import { AlertMediaViewer } from './alert_media_viewer';
import { AlertSheet } from './alert_sheet';
import type { Media } from './captures';
import { alarmLook } from './looks';
import { CountBadge } from './parts';

const LIMIT = 500;
const AMBER = { color: TONES.amber, ink: '#111827' };

/** Today's alarms of one vehicle, or of the whole fleet when none is named. */
export function VehicleAlertsScreen({ route }: ScreenProps<'VehicleAlerts'>) {
  const { vindex } = route.params ?? {};
  const name = useVehicleName(route.params);
  const tag = vindex === undefined ? undefined : name;
  const t = useT();
  const { colors } = useTones();
  const loaded = useLoad(vindex, async () => {
    const [alarms, summary] = await Promise.all([fetchVehicleAlerts(vindex, LIMIT), fetchAlertsSummary()]);
    return { alarms, summary };
  });
  const { data } = loaded;
  const count = data?.alarms.length ?? 0;
  const badge = data && (
    <View style={styles.badge}>
      <CountBadge count={count} {...(count ? AMBER : { color: colors.divider, ink: colors.text })} />
    </View>
  );
  return (
    <Screen title={tag || t('Alerts')} subtitle={t('Today alerts')} actions={badge} scroll={false}>
      <LoadedView of={loaded} failure={t('Cannot contact server.')}>
        {(read) => <Alarms {...read} namesVehicles={!tag} />}
      </LoadedView>
    </Screen>
  );
}

interface AlarmsProps {
  alarms: readonly AlarmRow[];
  summary: readonly AlertsInfoRow[];
  /** Where the title names none: for the whole fleet, and for a vehicle that the fleet doesn't have. */
  namesVehicles: boolean;
}

function Alarms({ alarms, summary, namesVehicles }: AlarmsProps) {
  const t = useT();
  const [shown, setShown] = useState<AlarmRow>();
  const [mapType, setMapType] = useState<MapType>('standard');
  const [media, setMedia] = useState<Media>();
  return (
    <>
      <List
        data={alarms}
        keyOf={(alarm, position) => `${alarm.dat} ${alarm.aid} ${position}`}
        renderItem={(alarm) => (
          <AlarmCard
            square
            alarm={alarm}
            look={alarmLook(alarm.aid, summary)}
            place={
              <Text numberOfLines={1} variant="small" tone="quiet">
                {namesVehicles && alarm.tag ? `${alarm.tag} · ` : ''}
                {alarm.loc || '---'}
              </Text>
            }
            time={alarm.dat.slice(11, 16)}
            onOpen={setShown}
            onViewMedia={setMedia}
          />
        )}
        empty={<Empty title={t('No alert today')} />}
      />
      {shown && (
        <AlertSheet
          alarm={shown}
          look={alarmLook(shown.aid, summary)}
          mapType={mapType}
          onMapTypeChange={setMapType}
          onClose={() => setShown(undefined)}
        />
      )}
      {media && <AlertMediaViewer media={media} onClose={() => setMedia(undefined)} />}
    </>
  );
}

const styles = StyleSheet.create({
  badge: { minWidth: 44, alignItems: 'center' },
});
