import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface QrCameraProps {
  /** Every code that comes before the camera, the same one again and again. */
  onCode: (text: string) => void;
  /** There is no picture to look for codes in. */
  onFailure: () => void;
  style?: StyleProp<ViewStyle>;
}

/** The picture of the rear camera, in which QR codes are read. Ask for the camera first. */
export type QrCamera = (props: QrCameraProps) => ReactNode;
