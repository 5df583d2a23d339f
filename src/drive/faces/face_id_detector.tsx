import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState, type Ref } from 'react';

import { useT } from '@/core/i18n';
import { text } from '@/core/server/read';
import { useStore } from '@/core/state/store';
import { Text } from '@/kit';

import type { CameraPageHandle } from '../pages/camera_page';
import { SelfiePage } from '../shared/selfie_page';
import { FaceReader, IDENTIFY_EVERY_MS, readFaces } from './face_reader';
import { ENROLL_SAMPLES, faceId, type FaceMatch } from './face_store';

export interface FaceIdHandle {
  identifyNow(): Promise<FaceMatch>;
  /** True once the driver's face is kept. Says how many of the pictures that it takes are done. */
  enrollNow(driverId: number, name: string, onProgress?: (done: number, total: number) => void): Promise<boolean>;
}

/** Of the page that sees: loading, at work, or failed for good. */
export type FaceIdStatus = 'init' | 'ready' | 'error';

interface FaceIdDetectorProps {
  ref?: Ref<FaceIdHandle>;
  /** Off, there is no page and no camera. To enrol, nobody is identified by itself. Ask for the camera before. */
  mode: 'off' | 'identify' | 'enroll';
  onIdentify?: (match: FaceMatch) => void;
  onEnrolled?: (driverId: number, name: string) => void;
  onStatus?: (status: FaceIdStatus) => void;
  /** The camera or the models can't be had: nobody will be recognised until this is drawn anew with another `key`. */
  onError?: (reason: string) => void;
  showPreview?: boolean;
}

const STATES = { init: 'Loading models…', error: 'FaceID error' } as const;

/** Recognises through the front camera who is enrolled on this phone, and enrols others. */
export function FaceIdDetector({ ref, mode, showPreview, ...on }: FaceIdDetectorProps) {
  const t = useT();
  const page = useRef<CameraPageHandle>(null);
  const [reader] = useState(() => new FaceReader());
  const status = useStore(reader.status);
  const isOn = mode !== 'off';
  useEffect(() => (isOn ? () => reader.close() : undefined), [isOn, reader]);

  const tellStatus = useEffectEvent(() => on.onStatus?.(status));
  useEffect(() => tellStatus(), [status]);

  const extract = () => reader.extract((command) => page.current?.command(command));

  const identify = async (isWanted = () => true): Promise<FaceMatch> => {
    const reading = await extract();
    if (reading.type !== 'embedding' || !isWanted()) return { matched: false };
    const match = await faceId.identify(reading.data);
    if (isWanted()) on.onIdentify?.(match);
    return match;
  };

  useImperativeHandle(ref, () => ({
    identifyNow: () => identify(),
    async enrollNow(driverId, name, onProgress = () => {}) {
      const faces = await readFaces(extract, onProgress);
      if (!faces || !(await faceId.enroll(driverId, name, faces))) return false;
      on.onEnrolled?.(driverId, name);
      onProgress(ENROLL_SAMPLES, ENROLL_SAMPLES);
      return true;
    },
  }));

  const look = useEffectEvent(identify);
  const isLooking = mode === 'identify' && status === 'ready';
  useEffect(() => {
    if (!isLooking) return;
    let isOpen = true;
    let timer: ReturnType<typeof setTimeout>;
    const wait = () => {
      timer = setTimeout(() => void look(() => isOpen).then(() => isOpen && wait()), IDENTIFY_EVERY_MS);
    };
    wait();
    return () => {
      isOpen = false;
      clearTimeout(timer);
    };
  }, [isLooking]);

  if (!isOn) return null;
  const state = status === 'ready' ? (mode === 'enroll' ? 'Enrollment' : 'Identification') : STATES[status];
  const badge = (
    <Text variant="note" tone="white">
      {t(state)}
    </Text>
  );
  return (
    <SelfiePage
      ref={page}
      page="face"
      label={t('Identification')}
      preview={showPreview ? { top: 180, badge } : undefined}
      onMessage={(message) => {
        reader.take(message);
        if (message.type === 'error' && message.id === undefined) on.onError?.(text(message.msg) || 'unknown');
      }}
      onError={(reason) => {
        reader.take({ type: 'error' });
        on.onError?.(reason || 'error');
      }}
    />
  );
}
