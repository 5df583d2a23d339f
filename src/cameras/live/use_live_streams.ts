import { useEffect, useState } from 'react';

import type { ScreenProps } from '@/core/navigation/navigation';
import { record } from '@/core/server/read';

import type { CameraChannels } from '../frame/channels';
import { LiveStreams, type ScreenPlace } from './streams/live_streams';

type Navigation = ScreenProps<'VehicleCamera'>['navigation'];

/** Ties a vehicle's streams to the life of its screen. Give the caller a `key` per vehicle. */
export function useLiveStreams(vindex: number, channels: CameraChannels, navigation: Navigation) {
  const [live] = useState(() => new LiveStreams(vindex));
  useEffect(() => live.describe(channels), [live, channels]);
  useEffect(() => live.open(), [live]);
  useEffect(() => {
    const follow = () => live.setPlace(placeIn(navigation, vindex));
    follow();
    const subscriptions = (['focus', 'blur', 'state'] as const).map((event) => navigation.addListener(event, follow));
    return () => subscriptions.forEach((end) => end());
  }, [live, navigation, vindex]);
  return live;
}

/** The recordings are also reached by way of another tab, so it is the stack that tells, not the tab that was pressed. */
function placeIn(navigation: Navigation, vindex: number): ScreenPlace {
  if (navigation.isFocused()) return 'front';
  const top = navigation.getState().routes.at(-1);
  return top?.name === 'CameraPlayback' && record(top.params).vindex === vindex ? 'playback' : 'covered';
}
