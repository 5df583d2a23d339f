import { useEffect } from 'react';
import { View } from 'react-native';

import type { QrCameraProps } from './types';

/** The camera that is drawn now: a test shows it a code with `qrCamera.shown?.onCode('…')`. */
export const qrCamera: { shown?: QrCameraProps } = {};

export function QrCamera(props: QrCameraProps) {
  useEffect(() => {
    qrCamera.shown = props;
    return () => {
      qrCamera.shown = undefined;
    };
  });
  return <View testID="qr camera" style={props.style} />;
}
