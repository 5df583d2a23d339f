import type { RouteTable } from '@/core/navigation/route_table';

/** What the four camera screens of a vehicle take and hand on to each other. */
export interface CameraTabParams {
  vindex?: number;
  tag?: string;
  imei?: string;
  channels?: number;
}

export type CameraRoutes = {
  VehicleCamera: CameraTabParams;
  CameraAdas: CameraTabParams;
  CameraPlayback: CameraTabParams;
  CameraFiles: CameraTabParams;
};

export const cameraRoutes: RouteTable<CameraRoutes> = {
  VehicleCamera: { load: () => import('./live/live_screen').then((m) => m.CameraLiveScreen) },
  CameraAdas: { load: () => import('./events/camera_adas_screen').then((m) => m.CameraAdasScreen) },
  CameraPlayback: { load: () => import('./playback/camera_playback_screen').then((m) => m.CameraPlaybackScreen) },
  CameraFiles: { load: () => import('./gallery/camera_files_screen').then((m) => m.CameraFilesScreen) },
};
