import { StackActions, useNavigation } from '@react-navigation/native';

import { record } from '@/core/server/read';
import { TabBar } from '@/kit';

import type { CameraRoutes, CameraTabParams } from '../route_params';

export type CameraTab = keyof CameraRoutes;

const TABS = [
  { value: 'VehicleCamera', label: 'Live', icon: 'camera' },
  { value: 'CameraAdas', label: 'ADAS/DMS', icon: 'school_bell' },
  { value: 'CameraPlayback', label: 'Playback', icon: 'playbacks' },
  { value: 'CameraFiles', label: 'Medias', icon: 'video' },
] as const;

interface CameraTabsProps {
  current: CameraTab;
  /** Handed on: the IMEI must be this vehicle's own, or empty. */
  params: CameraTabParams;
}

/** The row that leads from each of a vehicle's camera screens to the others. */
export function CameraTabs({ current, params }: CameraTabsProps) {
  const navigation = useNavigation();
  const open = (tab: CameraTab) => {
    // The second touch of a double tap finds the screen on its way out.
    if (navigation.isFocused()) ouvrirOngletCamera(navigation, current, tab, params);
  };
  return <TabBar tabs={TABS} value={current} onChange={open} size="sm" />;
}

interface Stack {
  getState(): { routes: readonly { name: string; params?: object }[] } | undefined;
  dispatch(action: ReturnType<(typeof StackActions)['popTo' | 'push' | 'replace']>): void;
}

/** Keeps the stack short: a vehicle's live screen, and at most one other camera screen above it. */
export function ouvrirOngletCamera(navigation: Stack, from: CameraTab, to: CameraTab, params: CameraTabParams) {
  if (to === from) return;
  if (to === 'VehicleCamera' && hasLiveBelow(navigation, params)) navigation.dispatch(StackActions.popTo(to, params));
  else navigation.dispatch(StackActions[from === 'VehicleCamera' ? 'push' : 'replace'](to, params));
}

/** Going back ends at the nearest live screen, so only that one counts. */
function hasLiveBelow(navigation: Stack, { vindex }: CameraTabParams) {
  const live = navigation.getState()?.routes.findLast(({ name }) => name === 'VehicleCamera');
  return live !== undefined && record(live.params).vindex === vindex;
}
