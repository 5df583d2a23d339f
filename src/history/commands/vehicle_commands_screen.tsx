import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { whyUnread } from '@/core/server/failure_texts';
import { useKeyName } from '@/core/state/current';
import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';
import { getVehicleTracking, type VehicleRecord } from '@/fleet/api/vehicles';
import { UnknownVehicle, useVehicleName } from '@/fleet/shared/vehicle_name';
import { useListedVehicle } from '@/fleet/shared/vehicle_provider';
import { Empty, LoadedView, Screen, Text, TONES } from '@/kit';

import { CarAlarmPanel } from './car_alarm_panel';
import { CommandGrid } from './command_grid';

const TRY_AGAIN_AFTER = 5000;

/** Tells one vehicle's tracker and its car alarm what to do. */
export function VehicleCommandsScreen({ route, navigation }: ScreenProps<'VehicleCommands'>) {
  const { vindex } = route.params;
  const tag = useVehicleName(route.params);
  const t = useT();
  const loaded = useLoad<VehicleRecord | null>(
    tag === undefined ? null : vindex,
    async (shown) => (await getVehicleTracking(vindex)) ?? shown ?? null,
  );
  usePoll(loaded, TRY_AGAIN_AFTER, !loaded.failed);
  // Nobody waits for a slow answer with what the list has told already.
  const listed = useListedVehicle(loaded.data === undefined ? vindex : undefined);
  const data = loaded.data === undefined && listed?.x_immo !== undefined ? listed : loaded.data;
  // What is open or under way for one vehicle ends when another shows.
  const vehicle = useKeyName(vindex);
  if (tag === undefined) return <UnknownVehicle />;
  return (
    <Screen title={t('Commands')} subtitle={tag} onBack={() => navigation.goBack()}>
      {/* What is fitted stands in the vehicle's record alone: without it nothing can be said, nor refused for its lack. */}
      <LoadedView
        of={{ ...loaded, data }}
        failure={t(whyUnread(loaded.failed))}
        empty={<Empty title={t('Could not load')} action={t('Retry')} onAction={loaded.reload} />}
      >
        {({ x_immo = 0, cam = 0, lca = 0 }) => (
          <View key={vehicle} style={styles.page}>
            <View style={styles.equipment}>
              <Fitted
                isFitted={x_immo === 1}
                label={x_immo === 1 ? 'Immobilizer installed' : 'Immobilizer not installed'}
              />
              <Fitted isFitted={cam === 1} label={cam === 1 ? 'Camera installed' : 'Camera not installed'} />
            </View>
            <CommandGrid vindex={vindex} tag={tag} equipment={{ x_immo, cam }} />
            <CarAlarmPanel vindex={vindex} tag={tag} fitted={lca === 1} />
          </View>
        )}
      </LoadedView>
    </Screen>
  );
}

function Fitted({ label, isFitted }: { label: TextKey; isFitted: boolean }) {
  const t = useT();
  return (
    <View style={styles.fitted}>
      <View style={[styles.dot, { backgroundColor: isFitted ? TONES.green : TONES.gray }]} />
      <Text variant="small">{t(label)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: 16 },
  equipment: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 20, rowGap: 6 },
  fitted: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
