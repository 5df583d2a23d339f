/*
 * Ties the recordings of one unit to the controller that plays them. The chosen channel and day
 * decide which files there are; these go to the controller, and its playback store drives the
 * player, the timeline and the highlighted card. Playing from a card or the timeline first pins
 * the current choice, and a change of channel or day stops the playback. Turning the device swaps
 * the page for a full-screen player over the same controller, so the playback goes on.
 */
import { ActivityIndicator, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { getVehicleImei } from '@/fleet/api/vehicles';
import { UnknownVehicle, useVehicleName } from '@/fleet/shared/vehicle_name';
import { VehicleTitle } from '@/fleet/shared/vehicle_title';
import { Button, IconButton, Screen, Text, TONES, useTones } from '@/kit';
import { useInsets } from '@/kit/frame/insets';
import { PAGE_WIDTH } from '@/kit/frame/width';

import { CameraTabs } from '../frame/camera_tabs';
import { useCameraChannels } from '../frame/channels';
import { useFreeOrientation, useSideways } from '@/kit/frame/turning';
import { CAMERA_COLORS } from '../kit';
import type { CameraTabParams } from '../route_params';
import { ChannelBar } from './channel_bar';
import { isActive, type Playback, type PlaybackController } from './controller';
import { DayPicker } from './day_picker';
import { FullScreenPlayer, PlayerArea } from './player';
import { RecordingList } from './recording_list';
import { TimelineBar } from './timeline_bar';
import { useRefresh, useUpload, type Refresh } from './unit_requests';
import { usePlayback } from './use_playback';
import { useRecordings } from './use_recordings';

/** The recordings that a vehicle's camera unit holds, played from the unit. */
export function CameraPlaybackScreen({ route, navigation }: ScreenProps<'CameraPlayback'>) {
  const { vindex, imei, channels } = route.params ?? {};
  const tag = useVehicleName(route.params);
  // Compared with undefined, so that a vindex of 0 is not taken for a missing one.
  if (vindex === undefined || tag === undefined) return <UnknownVehicle />;
  // The key gives another vehicle a fresh component, so that no choice or controller of the former
  // one is carried over.
  return <UnitPlayback key={vindex} {...{ vindex, tag, imei, channels }} onBack={() => navigation.goBack()} />;
}

function UnitPlayback({ vindex, tag, onBack, ...given }: CameraTabParams & { vindex: number; onBack: () => void }) {
  const unit = useCameraChannels(vindex, given.channels, given.imei);
  const tracked = useLoad(given.imei ? null : vindex, () => getVehicleImei(vindex), { once: true });
  // Stays empty until one of the sources has an IMEI; the controller can be asked to play before
  // that and is given the IMEI later.
  const imei = unit.imei || tracked.data || '';
  const { recordings, list, days, recordedChannels, choose } = useRecordings(vindex, unit);
  const { channel, day, fileType, files } = recordings;
  const controller = usePlayback(vindex, imei, unit.total || unit.cables.length, recordings);
  const playback = useStore(controller.playback);
  // Without an argument, choose pins the channel and day that show, so that freshly read days
  // cannot move the screen elsewhere when the list is read again.
  const refresh = useRefresh(vindex, () => {
    choose();
    list.reload();
  });
  const { uploading, handleUploadCurrent } = useUpload(vindex, recordings);
  const { left, right } = useInsets();
  const width = Math.min(PAGE_WIDTH, useWindowDimensions().width - left - right);
  const isSideways = useSideways();
  useFreeOrientation();

  const player = { controller, playback, recordings };
  // Comes after the hooks, whose order must not depend on how the device is held. Without an
  // address there is no video to fill the screen, so a stream that is still starting keeps the
  // page even sideways.
  if (isSideways && isActive(playback) && playback.address) return <FullScreenPlayer {...player} onBack={onBack} />;

  // -1 matches no card, so with no active playback a press on a card starts one.
  const current = isActive(playback) ? playback.currentIndex : -1;
  // The old recordings belong to another channel or day, so their playback ends with the switch
  // and does not wait for the new list.
  const switchTo = (choice: Parameters<typeof choose>[0]) => {
    choose(choice);
    controller.stopPlayback();
  };
  // Pinning comes first, as days that arrive late could otherwise change the list under the
  // recording just picked. A press on the current card stops it.
  const pressCard = (time: string, index: number) => {
    choose();
    if (index === current) controller.stopPlayback();
    else controller.playFromTime(time, index);
  };

  return (
    <Screen
      title={<VehicleTitle tag={tag} lines={1} />}
      sign={<Icon name="playbacks" size={18} color={CAMERA_COLORS.accent} />}
      onBack={onBack}
      scroll={false}
      actions={
        <>
          <RefreshButton {...refresh} />
          <DayPicker days={days} fileType={fileType} value={day} onChange={(picked) => switchTo({ day: picked })} />
        </>
      }
      bar={<CameraTabs current="CameraPlayback" params={{ vindex, tag, imei, channels: unit.total }} />}
    >
      <ChannelBar
        channels={unit.cables}
        recorded={recordedChannels}
        value={channel}
        onChange={(picked) => switchTo({ channel: picked })}
      />
      <PlayerArea
        {...player}
        width={width}
        uploading={uploading}
        onUpload={() => handleUploadCurrent(playback.playingTime)}
      />
      {playback.error ? <ErrorBox message={playback.error} onClose={() => controller.stopPlayback()} /> : null}
      {files.length > 0 && (
        <Timeline controller={controller} playback={playback} files={files} width={width} onPlay={choose} />
      )}
      <RecordingList
        key={`${channel} ${day}`}
        list={list}
        recordings={recordings}
        current={current}
        address={playback.address}
        refresh={refresh}
        onPress={pressCard}
      />
    </Screen>
  );
}

/**
 * The spinner takes the button's place during the synchronization; disabled covers the rest
 * afterwards, when the button shows but cannot be pressed.
 */
function RefreshButton({ syncing, disabled, handleRefresh }: Refresh) {
  const t = useT();
  const { tint } = useTones(CAMERA_COLORS.accent);
  if (syncing)
    return <ActivityIndicator accessibilityLabel={t('Synchronization...')} color={tint} style={styles.spinner} />;
  return <IconButton glyph="filter2" label="Refresh" color={tint} disabled={disabled} onPress={handleRefresh} />;
}

function ErrorBox({ message, onClose }: { message: string; onClose: () => void }) {
  const t = useT();
  const { error } = useTones();
  return (
    <View role="alert" style={styles.error}>
      <Icon name="warning" size={18} color={error} />
      <Text variant="small" tone="error" style={styles.message}>
        {t(message)}
      </Text>
      <Button title={t('Close')} variant="ghost" size="sm" accent={TONES.red} onPress={onClose} />
    </View>
  );
}

interface TimelineProps {
  controller: PlaybackController;
  playback: Playback;
  files: readonly string[];
  width: number;
  onPlay: () => void;
}

/**
 * A slide moves the cursor alone. Where it ends, an idle unit begins to play; a playback that runs goes on where it is,
 * until the picked time is pressed.
 */
function Timeline({ controller, playback, files, width, onPlay }: TimelineProps) {
  // Read here and not in UnitPlayback, so that a sliding cursor redraws the timeline without the
  // player and the list.
  const selectedTime = useStore(controller.selectedTime);
  const isRunning = isActive(playback);
  // The picked time may come from a former list, so it must be among the files. While 12:00:00
  // plays, a cursor on 12:00:00 offers nothing to play and one on 23:00:00 does.
  const canPlay =
    selectedTime !== undefined &&
    files.includes(selectedTime) &&
    !(isRunning && selectedTime === files[playback.currentIndex]);
  const play = () => {
    onPlay();
    controller.playSelected();
  };
  return (
    <TimelineBar
      files={files}
      selectedTime={selectedTime}
      playingTime={playback.playingTime}
      width={width}
      onTimeSelect={(time) => controller.selectedTime.set(time)}
      onRelease={() => isRunning || play()}
      onPlay={canPlay ? play : undefined}
    />
  );
}

const styles = StyleSheet.create({
  spinner: { width: 44, height: 44 },
  error: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginHorizontal: 12,
    paddingLeft: 12,
    paddingVertical: 4,
    borderRadius: 10,
    backgroundColor: `${TONES.red}14`,
  },
  message: { flex: 1 },
});
