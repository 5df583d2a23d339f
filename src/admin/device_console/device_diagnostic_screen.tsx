import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useKeyName } from '@/core/state/current';
import { UnknownVehicle, useVehicleName } from '@/fleet/shared/vehicle_name';
import { VehicleTitle } from '@/fleet/shared/vehicle_title';
import { Look, Pill, Screen, Text } from '@/kit';
import { DarkPage } from '@/kit/frame/dark_page';
import { useBottomInset } from '@/kit/frame/insets';

import { EngineCut } from '../shared/engine_cut';
import { useAdminMonitoring } from '../socket/use_admin_monitoring';
import { isCapabilityLine } from './capabilities';
import { isMoving } from './live_state';
import { DK, DK_THEME } from './palette';
import { ActuatorTests } from './panels/actuator_tests';
import { CameraTest } from './panels/camera_test';
import { Checklist } from './panels/checklist';
import { DeviceCommands } from './panels/device_commands';
import { InputsOutputs } from './panels/inputs_outputs';
import { LiveData } from './panels/live_data';
import { Terminal } from './panels/terminal';
import { TroubleCodes } from './panels/trouble_codes';
import { colorOfLine, linesOfDevice } from './terminal_lines';
import { useActions } from './use_actions';
import { useCapabilities } from './use_capabilities';
import { useHappenings } from './use_happenings';
import { useTracker } from './use_tracker';

type Props = ScreenProps<'DeviceDiagnostic'>;

const LOOK = { accent: DK.neon };

/** One tracker, live: what it reports, and all that it can be told to do. */
export function DeviceDiagnosticScreen({ route: { params } }: Props) {
  const key = useKeyName(params?.vindex);
  if (params?.vindex === undefined) return <UnknownVehicle />;
  return (
    <DarkPage colors={DK_THEME}>
      <Look value={LOOK}>
        <DeviceConsole key={key} {...params} />
      </Look>
    </DarkPage>
  );
}

function DeviceConsole({ vindex, model = '', ...given }: Props['route']['params']) {
  const t = useT();
  const known = useVehicleName({ vindex, tag: given.tag });
  const { status, console: output, vehicles } = useAdminMonitoring();
  const listed = vehicles.find((one) => one.vindex === vindex);
  const { vehicle, live } = useTracker(vindex, known || given.serial || '', listed);
  const speedNow = useRef<number>(undefined);
  useEffect(() => {
    speedNow.current = live?.spe;
  });
  const tag = known || vehicle?.tag || undefined;
  const serial = given.serial || vehicle?.imei || '';
  const name = tag || serial || `#${vindex}`;

  const hasLink = status === 'connected';
  const capabilities = useCapabilities(vindex, hasLink, output);
  const { happenings, media } = useHappenings(tag, live);
  const { echoes, clearEchoes, engineCut, ...actions } = useActions(name);

  const isLinked = live?.cnx === undefined ? given.linked === true : live.cnx === 1;
  const hasCamera = vehicle?.cam === 1 || (vehicle?.chn ?? 0) > 0;
  const lines = linesOfDevice(output, vindex, serial);
  const lastAnswer = lines.findLast(({ text }) => !isCapabilityLine(text));
  return (
    <Screen
      title="TORVANE DIAG"
      align="start"
      actions={
        <View style={styles.links}>
          <Pill small title={t(isLinked ? 'LINKED' : 'NO LINK')} color={isLinked ? DK.green : DK.red} />
          <Pill small title={t(hasLink ? 'DIAG' : 'LINKING')} color={hasLink ? DK.neon : DK.amber} />
        </View>
      }
      bar={
        <DeviceBar
          name={name}
          text={[serial && `S/N ${serial}`, model].filter(Boolean).join('  ·  ') || `VINDEX ${vindex}`}
          state={!isLinked ? 'OFFLINE' : isMoving(live ?? {}) ? 'MOVING' : 'STOPPED'}
        />
      }
      footer={lastAnswer && <LastAnswer line={lastAnswer.text} />}
    >
      <LiveData live={live} />
      <InputsOutputs live={live} />
      <ActuatorTests {...actions} vindex={vindex} capabilities={capabilities} />
      {vehicle && hasCamera && <CameraTest {...actions} vehicle={vehicle} media={media} />}
      <DeviceCommands {...actions} vindex={vindex} isLinked={hasLink} capabilities={capabilities} />
      <TroubleCodes happenings={happenings} />
      <Terminal
        vindex={vindex}
        isLinked={hasLink}
        echoes={echoes}
        lines={lines}
        act={actions.act}
        onClear={clearEchoes}
      />
      <Checklist isOnline={isLinked} live={live} />
      {engineCut && <EngineCut {...engineCut} vindex={vindex} name={name} speed={live?.spe} speedNow={speedNow} />}
    </Screen>
  );
}

const STATE_COLORS = { MOVING: DK.green, STOPPED: DK.amber, OFFLINE: DK.dim };

/** Whom everything on the page is about, always in sight. */
function DeviceBar({ name, text, state }: { name: string; text: string; state: keyof typeof STATE_COLORS }) {
  const t = useT();
  return (
    <View style={styles.device}>
      <View style={styles.texts}>
        <VehicleTitle tag={name} variant="title" />
        <Text numberOfLines={1} variant="caption" tone="quiet">
          {text}
        </Text>
      </View>
      <View>
        <Pill title={t(state)} color={STATE_COLORS[state]} />
      </View>
    </View>
  );
}

/** The terminal stands far below most of the buttons that it answers. */
function LastAnswer({ line }: { line: string }) {
  const inset = useBottomInset();
  return (
    <View accessibilityLiveRegion="polite" style={[styles.answer, { paddingBottom: 8 + inset }]}>
      <Text numberOfLines={1} variant="note" color={colorOfLine(line)} style={styles.output}>
        {line}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  links: { gap: 4, alignItems: 'flex-end', marginRight: 12 },
  device: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: DK.panel,
    borderBottomWidth: 1,
    borderBottomColor: DK.border,
  },
  texts: { flex: 1, minWidth: 0 },
  answer: {
    paddingHorizontal: 16,
    paddingTop: 8,
    backgroundColor: DK.panel,
    borderTopWidth: 1,
    borderTopColor: DK.border,
  },
  output: { fontFamily: 'monospace' },
});
