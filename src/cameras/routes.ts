import type { RouteTable } from '@/core/navigation/route_table';

import type { CameraRoutes } from './route_params';

export const cameraRoutes: RouteTable<CameraRoutes> = {
  VehicleCamera: { load: () => import('./live/live_screen').then((m) => m.CameraLiveScreen) },
  CameraAdas: { load: () => import('./events/camera_adas_screen').then((m) => m.CameraAdasScreen) },
  CameraPlayback: { load: () => import('./playback/camera_playback_screen').then((m) => m.CameraPlaybackScreen) },
  CameraFiles: { load: () => import('./gallery/camera_files_screen').then((m) => m.CameraFilesScreen) },
};
