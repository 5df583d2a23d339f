import { CameraView } from 'expo-camera';

import type { QrCameraProps } from './types';

export const QrCamera = ({ onCode, onFailure, style }: QrCameraProps) => (
  <CameraView
    style={style}
    facing="back"
    barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
    // "data" is made for people: of a contact, a network or a telephone number it leaves parts out.
    onBarcodeScanned={({ raw, data }) => onCode(raw ?? data)}
    onMountError={onFailure}
  />
);
