import { QRCanvas, rearCamera } from 'qr/dom.js';
import { useEffect, useEffectEvent, useRef } from 'react';
import { View } from 'react-native';

import type { QrCameraProps } from './types';

const LOOK_EVERY = 150;

export function QrCamera({ onCode, onFailure, style }: QrCameraProps) {
  const element = useRef<HTMLVideoElement>(null);
  const found = useEffectEvent(onCode);
  const failed = useEffectEvent(onFailure);

  useEffect(() => {
    let ended = false;
    let stop = () => {};
    const look = async () => {
      if (!element.current) return;
      const camera = await rearCamera(element.current);
      stop = () => camera.stop();
      if (ended) return stop();
      const canvas = new QRCanvas();
      while (!ended) {
        const text = await camera.readFrame(canvas, true).catch(() => undefined);
        if (typeof text === 'string' && text && !ended) found(text);
        await new Promise((done) => setTimeout(done, LOOK_EVERY));
      }
    };
    look().catch(() => !ended && failed());
    return () => {
      ended = true;
      stop();
    };
  }, []);

  return (
    <View style={style}>
      <video ref={element} playsInline muted style={{ width: '100%', height: '100%', objectFit: 'cover' }} />
    </View>
  );
}
