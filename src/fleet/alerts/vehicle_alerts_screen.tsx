import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { usePoll } from '@/core/state/poll';
import { useStore } from '@/core/state/store';
import { today } from '@/core/time/days';
import { fleetZone } from '@/core/time/fleet_clock';
import { atLeast, Empty, LoadedList, Screen, Text, TONES, useTones } from '@/kit';
import type { MapType } from '@/platform/map/types';

import { alarmKey, fetchAlerts, fetchAlertsSummary, type AlarmRow } from '../api/alarms';
import { useVehicleName } from '../shared/vehicle_name';
import { AlarmCard } from './alarm_card';
import { AlertMediaViewer } from './alert_media_viewer';
import { AlertSheet } from './alert_sheet';
import type { Media } from './captures';
import { alarmLook, type AlarmLook } from './looks';
import { CountBadge } from './parts';

const SIZE = 500;
const AMBER = { color: TONES.amber, ink: '#111827' };

interface LookedAlarm {
  alarm: AlarmRow;
  look: AlarmLook;
}

/** Today's alarms of one vehicle, or of the whole fleet when none is named. */
export function VehicleAlertsScreen({ route }: ScreenProps<'VehicleAlerts'>) {
  const { vindex } = route.params ?? {};
  const name = useVehicleName(route.params);
  /** Where the title names none, for the whole fleet and for a vehicle that the fleet doesn't have, the cards do. */
  const tag = vindex === undefined ? undefined : name;
  const t = useT();
  const { colors } = useTones();
  const day = useRef('');
  const alarms = usePages(
    [vindex, useStore(fleetZone)],
    async ({ start, limit }) => {
      // Whoever scrolls on after midnight is still on the day before.
      if (!start) day.current = today();
      const [rows, summary] = await Promise.all([
        fetchAlerts(day.current, day.current, { vs: vindex, start, limit }),
        fetchAlertsSummary(),
      ]);
      return { rows: rows.map((alarm): LookedAlarm => ({ alarm, look: alarmLook(alarm.aid, summary) })) };
    },
    { size: SIZE, keyOf: ({ alarm }) => alarmKey(alarm) },
  );
  usePoll(alarms, 60_000);
  // A notification that is pressed while this page stands here brings new parameters, and an alarm that the list lacks.
  const opened = useRef(route.params);
  const readAgain = useEffectEvent(alarms.reloadQuietly);
  useEffect(() => {
    if (opened.current !== route.params) readAgain();
    opened.current = route.params;
  }, [route.params]);
  const [shown, setShown] = useState<LookedAlarm>();
  const [mapType, setMapType] = useState<MapType>('standard');
  const [media, setMedia] = useState<Media>();

  const count = alarms.data?.length ?? 0;
  const badge = alarms.data && (
    <View style={styles.badge}>
      <CountBadge
        count={atLeast(count, alarms.hasMore)}
        {...(count ? AMBER : { color: colors.divider, ink: colors.text })}
      />
    </View>
  );
  return (
    <Screen
      title={tag || t('Alerts')}
      subtitle={t('Today alerts')}
      actions={badge}
      onRefresh={alarms.reload}
      refreshing={alarms.loading}
      scroll={false}
    >
      <LoadedList
        of={alarms}
        live
        keyOf={({ alarm }) => alarmKey(alarm)}
        renderItem={({ alarm, look }) => (
          <AlarmCard
            square
            alarm={alarm}
            look={look}
            place={
              <Text numberOfLines={1} variant="small" tone="quiet">
                {!tag && alarm.tag ? `${alarm.tag} · ` : ''}
                {alarm.loc || '---'}
              </Text>
            }
            time={alarm.dat.slice(11, 16)}
            onOpen={() => setShown({ alarm, look })}
            onViewMedia={setMedia}
          />
        )}
        empty={<Empty title={t('No alert today')} />}
        failure={t('Cannot contact server.')}
      />
      {shown && (
        <AlertSheet {...shown} mapType={mapType} onMapTypeChange={setMapType} onClose={() => setShown(undefined)} />
      )}
      {media && <AlertMediaViewer media={media} onClose={() => setMedia(undefined)} />}
    </Screen>
  );
}

const styles = StyleSheet.create({
  badge: { minWidth: 44, alignItems: 'center' },
});
