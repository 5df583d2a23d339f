import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { Row } from '@/core/server/read';
import { TONES } from '@/kit';

import { CameraPage } from '../pages/camera_page';
import { readDetectorMessage } from './detector_message';
import { LightBadge, ObjectsPanel, SignBadge, StatusBadge } from './detector_badges';
import { filterDriveDetections, type DriveDetection } from './drive_classes';

interface DetectorOverlayProps {
  /** Ask for the camera before. */
  active: boolean;
  /** Nothing watches the road: the camera or the model can't be had. Switch it off and tell the driver why. */
  onFailed: (reason: string) => void;
  /** After every frame, also when nothing that matters is in it. */
  onDetections?: (seen: readonly DriveDetection[]) => void;
  /** A limit read from a sign, in km/h. */
  onSpeedSign?: (limit: number) => void;
  /** "red", "orange" or "green", when it changes. */
  onTrafficLight?: (light: string) => void;
}

const SIGN_MS = 10_000;
const LIGHT_MS = 5000;

/** Over the map: the road as the object detector sees it, and what it has found there. Touches go through. */
export function DetectorOverlay({ active, ...found }: DetectorOverlayProps) {
  const t = useT();
  const { width, height } = useWindowDimensions();
  const [isReady, setReady] = useState(false);
  const [status, setStatus] = useState('init');
  const [seen, setSeen] = useState<readonly DriveDetection[]>([]);
  const [fps, setFps] = useState(0);
  const [light, setLight] = useState('');
  const [sign, setSign] = useState({ limit: 0 });

  useEffect(() => {
    const timer = setTimeout(setLight, LIGHT_MS, '');
    return () => clearTimeout(timer);
  }, [light]);
  useEffect(() => {
    if (!sign.limit) return;
    const timer = setTimeout(setSign, SIGN_MS, { limit: 0 });
    return () => clearTimeout(timer);
  }, [sign]);

  const fail = (reason: string) => {
    setStatus('init');
    setReady(false);
    setSeen([]);
    found.onFailed(reason);
  };
  const take = (row: Row) => {
    const message = readDetectorMessage(row);
    if (!message) return;
    if ('status' in message) {
      setStatus(message.status);
      if (message.status === 'model_ready') setReady(true);
      return;
    }
    if ('error' in message) return fail(message.error);
    const detections = filterDriveDetections(message.detections);
    if (message.fps > 0) setReady(true);
    setFps(message.fps);
    setSeen(detections);
    found.onDetections?.(detections);
    if (message.speedSign > 0) {
      setSign({ limit: message.speedSign });
      found.onSpeedSign?.(message.speedSign);
    }
    if (message.trafficLight && message.trafficLight !== light) {
      setLight(message.trafficLight);
      found.onTrafficLight?.(message.trafficLight);
    }
  };

  if (!active) return null;
  const side = width > height ? 200 : 150;
  return (
    <View style={styles.overlay}>
      <CameraPage
        page="detector"
        label={t('Object detection')}
        passesTouches
        style={[styles.window, { width: side, height: Math.round((side * 3) / 4) }]}
        onMessage={take}
        onError={fail}
      />
      <View style={styles.found}>
        {seen.length > 0 ? (
          <ObjectsPanel seen={seen} fps={fps} />
        ) : (
          <StatusBadge text={isReady ? `AI ${fps}fps` : `AI: ${status}`} />
        )}
      </View>
      {sign.limit > 0 && <SignBadge limit={sign.limit} />}
      {light !== '' && <LightBadge light={light} />}
    </View>
  );
}

const styles = StyleSheet.create({
  overlay: {
    position: 'absolute',
    inset: 0,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-start',
    alignContent: 'flex-start',
    gap: 6,
    pointerEvents: 'none',
  },
  // As wide as an object; a sign or a light that has no room beside it goes below.
  found: { flex: 1, minWidth: 130, alignItems: 'flex-start' },
  window: {
    position: 'absolute',
    left: 0,
    bottom: 0,
    // On a low map it would cover the buttons above.
    maxHeight: '100%',
    borderWidth: 1,
    borderColor: TONES.green,
    borderRadius: 10,
    overflow: 'hidden',
  },
});
