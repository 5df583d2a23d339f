import { CameraView } from 'expo-camera';

import type { QrCameraProps } from './types';

export const QrCamera = ({ onCode, onFailure, style }: QrCameraProps) => (
  <CameraView
    style={style}
    facing="back"
    barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
    onBarcodeScanned={({ data }) => onCode(data)}
    onMountError={onFailure}
  />
);
