import { useIsFocused } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useNetworkStatus } from '@/core/server/network_status';
import { useKeyName } from '@/core/state/current';
import { useStore } from '@/core/state/store';
import { msSince } from '@/core/time/since';
import type { VehicleRecord } from '@/fleet/api/vehicles';
import { FleetContext, useVehicles } from '@/fleet/shared/vehicle_provider';
import { fmtAmount, useTones } from '@/kit';
import { useFreeOrientation, useSideways } from '@/kit/frame/turning';
import type { MapType } from '@/platform/map/types';

import { Blackbox } from '../black_box/black_box';
import { FatigueDetector } from '../fatigue/fatigue_detector';
import { DriveSession } from '../session/drive_session';
import { LyingView, UprightView } from './drive_views';
import { useHelpers } from './use_helpers';
import { VehicleChoice } from './vehicle_choice';
import { Welcome } from './welcome';

/** Who has taken the wrong vehicle sees it within so many ms, and loses nothing yet. */
const WRONG_ONE = 20_000;

/** The driving assistant. A drive goes on behind other tabs, and ends with its account. */
export function DriveScreen() {
  return <Assistant key={useKeyName('drive')} />;
}

function Assistant() {
  const t = useT();
  const { colors } = useTones();
  const [isChoosing, setChoosing] = useState(false);
  const session = useDriveSession(() => setChoosing(false));
  const drive = useStore(session.drive);
  const helpers = useHelpers();
  const [mapType, setMapType] = useState<MapType>('standard');
  const isFocused = useIsFocused();
  const isSideways = useSideways();
  useFreeOrientation(Boolean(drive));

  const begin = (vehicle?: VehicleRecord) => {
    setChoosing(false);
    if (vehicle) session.startSession(vehicle, t);
    else void session.startPhoneSession(t);
  };
  const change = (vehicle?: VehicleRecord) => {
    if (!drive || msSince(drive.startedAt) < WRONG_ONE) return begin(vehicle);
    const km = fmtAmount(session.distance.get(), { decimals: 1, unit: 'km' });
    Alert.alert(t('End this drive?'), `${drive.tag} · ${km} · ${t('Score')} ${session.score.get()}`, [
      { text: t('Cancel'), style: 'cancel' },
      { text: t('Confirm'), style: 'destructive', onPress: () => begin(vehicle) },
    ]);
  };

  const view = drive && { session, drive, helpers, mapType, onMapType: setMapType };
  // Fatigue detection and black box stand beside the views: a phone that falls over in an impact must not lose its clip.
  return (
    <View style={[styles.screen, { backgroundColor: colors.background }]}>
      {drive && isFocused && <StatusBar hidden animated />}
      {!view ? (
        <Welcome onVehicle={() => setChoosing(true)} onPhone={() => begin()} />
      ) : isSideways ? (
        isFocused && <LyingView {...view} />
      ) : (
        <UprightView {...view} onChangeVehicle={() => setChoosing(true)} />
      )}
      <FatigueDetector
        active={Boolean(drive) && helpers.isOn.fatigue}
        onFailed={(reason) => helpers.fail('fatigue', reason)}
      />
      <Blackbox
        active={Boolean(drive) && helpers.isOn.blackBox}
        onFailed={(reason) => helpers.fail('blackBox', reason)}
      />
      {isChoosing && <VehicleChoice isChange={Boolean(drive)} onSelect={change} onClose={() => setChoosing(false)} />}
    </View>
  );
}

/** `onAlone` is called when a drive begins by itself. */
function useDriveSession(onAlone: () => void) {
  const t = useT();
  const fleet = use(FleetContext);
  const [session] = useState(() => new DriveSession(() => fleet?.getState().geozones ?? []));
  useNetworkStatus();
  useEffect(() => session.open(), [session]);

  // Without a vehicle there is only the phone to follow. A fleet that could not be read isn't known to be empty.
  const { allVehicles, lastFetchAt } = useVehicles('allVehicles', 'lastFetchAt');
  const hasNone = lastFetchAt > 0 && !allVehicles.length;
  const startAlone = useEffectEvent(() => {
    if (session.drive.get()) return;
    onAlone();
    void session.startPhoneSession(t);
  });
  useEffect(() => {
    if (hasNone) startAlone();
  }, [hasNone]);
  return session;
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
