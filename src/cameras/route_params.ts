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
