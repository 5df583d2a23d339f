/*
 * Puts the live page of one vehicle together: the stage with its pictures, the controls, the
 * channel buttons and the vehicle's whereabouts. The outer component makes sure that a vehicle is
 * known and gives the inner one a key; the inner one creates the streams, captures and switches
 * that the parts share. Most parts get the same `live` object and follow its stores by themselves,
 * so this component subscribes to little. Turned sideways with a picture running, the same tree
 * hides its surroundings and lays full-screen controls on top.
 */
import { useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useKeyName } from '@/core/state/current';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { useTheme } from '@/core/theme/theme';
import { UnknownVehicle, useVehicleName } from '@/fleet/shared/vehicle_name';
import { VehicleTitle } from '@/fleet/shared/vehicle_title';
import { Screen } from '@/kit';
import { DarkPage } from '@/kit/frame/dark_page';
import { useFreeOrientation, useSideways } from '@/kit/frame/turning';

import { CameraTabs } from '../frame/camera_tabs';
import { useCameraChannels } from '../frame/channels';
import { FullScreenControls } from '../frame/full_screen';
import { PictureBadge } from '../frame/overlays';
import { CAMERA_COLORS } from '../kit';
import { useCaptures } from './captures';
import { ChannelBar, ChannelColumn } from './channel_buttons';
import { ControlsBar, ControlsColumn } from './controls';
import { HeaderButtons } from './header_buttons';
import { Stage } from './stage';
import { hasPlayer, isLive } from './streams/channel_stream';
import { useLiveStreams } from './use_live_streams';
import { Whereabouts } from './whereabouts';

type Props = ScreenProps<'VehicleCamera'>;

/** A vehicle's cameras as they see now, one or a grid, above where it is. */
export function CameraLiveScreen(props: Props) {
  const { params } = props.route;
  const tag = useVehicleName(params);
  // Another key builds the inner component anew, so mute, map and position start afresh for
  // another vehicle. The position store depends on this, as it does not empty itself when `vindex`
  // changes.
  const key = useKeyName(params?.vindex);
  // Stands after the hooks, which React needs to run in the same order on each render.
  if (params?.vindex === undefined || tag === undefined) return <UnknownVehicle />;
  return <LiveCameras key={key} {...props} vindex={params.vindex} tag={tag} />;
}

function LiveCameras({ navigation, route: { params }, vindex, tag }: Props & { vindex: number; tag: string }) {
  const { isDark } = useTheme();
  const channels = useCameraChannels(vindex, params.channels, params.imei);
  const { cables, total } = channels;
  // Gets the whole channel description, as the streams can start only once that is ready.
  const live = useLiveStreams(vindex, channels, navigation);
  const { selected } = useStore(live.view);
  const imei = useStore(live.imei);
  // Bound to the selected channel, so a photo or clip is asked of that one also while the grid is
  // shown.
  const captures = useCaptures(vindex, selected);
  // Sound starts off, and the choice holds across channels, since it is kept here and not in a
  // stream.
  const [muted, setMuted] = useState(true);
  const [showsMap, setShowsMap] = useState(true);
  const controls = { captures, muted, onToggleSound: () => setMuted(!muted) };

  useFreeOrientation();
  const { stream } = live.channel(selected);
  // Both snapshots are booleans, so the counting of a start does not redraw the whole screen. When
  // another channel is selected, `subscribe` is another function and React moves the subscription
  // to the new stream.
  const hasPicture = useSyncExternalStore(stream.subscribe, () => hasPlayer(stream.get()));
  const moves = useSyncExternalStore(stream.subscribe, () => isLive(stream.get()));
  // `useSideways` must stay on the left: behind `hasPicture` the hook would be skipped whenever no
  // player is there, which breaks React's rule of hooks. Without a picture the ordinary page
  // stays, even sideways, so that the channel's state and tabs can be reached.
  const isFull = useSideways() && hasPicture;

  // Full screen takes away all that stands around the stage, and leaves that in its place.
  return (
    <DarkPage>
      <Screen
        title={isFull ? undefined : <VehicleTitle tag={tag} lines={1} />}
        sign={<Icon name="camera" color={CAMERA_COLORS.camera} />}
        actions={<HeaderButtons live={live} cables={cables} />}
        wide={isFull}
        bar={!isFull && <CameraTabs current="VehicleCamera" params={{ vindex, tag, imei, channels: total }} />}
        footer={!isFull && <ChannelBar live={live} cables={cables} />}
        style={styles.page}
      >
        <Stage live={live} cables={cables} isFull={isFull} muted={muted} waiting={!channels.ready} />
        <View style={isFull ? styles.hidden : styles.below}>
          <ControlsBar {...controls} showsMap={showsMap} onToggleMap={() => setShowsMap(!showsMap)} />
          <Whereabouts vindex={vindex} cameras={cables.length} showsMap={showsMap && !isFull} hasDarkMap={isDark} />
        </View>
      </Screen>
      {isFull && (
        <FullScreenControls
          onBack={navigation.goBack}
          badge={<PictureBadge text={moves ? `LIVE • CH${selected}` : `CH${selected}`} running={moves} />}
        >
          {cables.length > 1 && <ChannelColumn live={live} cables={cables} />}
          <ControlsColumn {...controls} />
        </FullScreenControls>
      )}
    </DarkPage>
  );
}

/**
 * `hidden` takes the controls and whereabouts out of the layout without unmounting them, so they
 * keep their state through a turn of the phone.
 */
const styles = StyleSheet.create({
  page: { padding: 0, paddingBottom: 0, gap: 0 },
  below: { flexGrow: 1 },
  hidden: { display: 'none' },
});
