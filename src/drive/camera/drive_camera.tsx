import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { downloadToGallery } from '@/cameras/shared/downloader';
import { useT } from '@/core/i18n';
import { flag, number, text, type Row } from '@/core/server/read';
import { IconButton, TONES } from '@/kit';

import { CameraPage, type CameraPageHandle } from '../pages/camera_page';
import { BLUE, GRAY, GREEN, RED, type Journal } from '../session/journal';
import { clipName } from './clip_name';

interface DriveCameraProps {
  /** Ask for the camera before. What is being recorded when it is taken away still reaches the gallery. */
  active: boolean;
  onClose: () => void;
  /** There is no picture, or no longer one. Switch it off and tell the driver why. */
  onFailed: (reason: string) => void;
  /** Kept by the screen, so that recording goes on when the camera is drawn anew. */
  isRecording: boolean;
  onRecording: (on: boolean) => void;
  journal: Journal;
  /** Of the vehicle; the clips are named by it. */
  tag: string;
  speed: number;
}

/** For the last clip to be read after the camera was closed. */
const LAST_CLIP_MS = 5000;

/** The road as the phone's camera sees it, in a corner of the map, with a button that records it. */
export function DriveCamera({
  active,
  onClose,
  onFailed,
  isRecording,
  onRecording,
  journal,
  tag,
  speed,
}: DriveCameraProps) {
  const t = useT();
  const page = useRef<CameraPageHandle>(null);
  const [isLoaded, setLoaded] = useState(active);
  const [isReady, setReady] = useState(false);
  const expectsClip = useRef(false);
  if (active && !isLoaded) setLoaded(true);

  const record = (on: boolean) => {
    page.current?.command({ action: on ? 'startDVR' : 'stopDVR' });
    if (on) expectsClip.current = true;
  };
  const unload = () => {
    setLoaded(false);
    setReady(false);
  };
  const leave = useEffectEvent(() => {
    if (isRecording) {
      record(false);
      onRecording(false);
    }
    if (!expectsClip.current) unload();
  });
  useEffect(() => {
    if (active || !isLoaded) return;
    leave();
    const timer = setTimeout(unload, LAST_CLIP_MS);
    return () => clearTimeout(timer);
  }, [active, isLoaded]);

  const shownSpeed = speed.toFixed(0);
  useEffect(() => {
    if (isReady) page.current?.command({ action: 'updateSpeed', speed: shownSpeed });
  }, [isReady, shownSpeed]);

  const keep = async (clip: Row) => {
    journal.add('DVR', `Clip #${number(clip.num)} (${Math.round(number(clip.size) / 1024)} KB)`, BLUE);
    const name = clipName(tag, number(clip.num));
    const isSaved = await downloadToGallery(text(clip.data), name).then(
      () => true,
      () => false,
    );
    journal.add('DVR', `${isSaved ? '✓' : '✗'} ${name}`, isSaved ? GREEN : RED);
  };
  const take = (message: Row) => {
    if (message.type === 'ready') {
      setReady(true);
      journal.add('CAM', t('Camera ready'), GREEN);
      if (isRecording) record(true);
    } else if (message.type === 'clip') {
      if (message.data) void keep(message);
      if (!flag(message.isLast)) return;
      expectsClip.current = false;
      if (!active) unload();
    } else if (message.type === 'error') {
      expectsClip.current = false;
      // A phone that can't record may film all the same.
      if (isReady) stopWith(text(message.msg));
      else lose(text(message.msg));
    }
  };
  const stopWith = (reason: string) => {
    journal.add('CAM', t(reason), RED);
    onRecording(false);
  };
  /** The last clip may still come. */
  const lose = (reason: string) => {
    if (isRecording) record(false);
    setReady(false);
    stopWith(reason);
    if (active) onFailed(reason);
  };

  if (!isLoaded) return null;
  return (
    <View style={active && styles.frame} pointerEvents={active ? 'auto' : 'none'}>
      <CameraPage
        ref={page}
        page="drive_camera"
        label={t('Camera')}
        hidden={!active}
        style={styles.picture}
        onMessage={take}
        onError={lose}
      />
      {active && (
        <>
          <IconButton
            glyph="cross1"
            label="Close"
            size={16}
            color={TONES.white}
            onPress={onClose}
            style={styles.close}
          />
          <Pressable
            accessibilityRole="switch"
            accessibilityLabel={t('Record¦film')}
            aria-checked={isRecording}
            disabled={!isReady}
            onPress={() => {
              record(!isRecording);
              onRecording(!isRecording);
              if (isRecording) journal.add('DVR', t('Recording stopped'), GRAY);
              else journal.add('DVR', t('Recording started'), RED);
            }}
            style={[styles.record, !isReady && styles.waiting]}
          >
            <View style={[styles.button, isRecording && styles.on]}>
              <View style={isRecording ? styles.square : styles.dot} />
            </View>
          </Pressable>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // On a low map it gives way: the journal below would cover the record button.
  frame: {
    width: 152,
    height: 114,
    minHeight: 80,
    maxHeight: '100%',
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: '#000',
  },
  picture: { flex: 1 },
  close: { position: 'absolute', top: 0, right: 0 },
  record: { position: 'absolute', right: 0, bottom: 6, width: 44, height: 44, padding: 6 },
  waiting: { opacity: 0.4 },
  button: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    borderWidth: 2,
    borderColor: TONES.white,
    backgroundColor: '#00000080',
  },
  on: { backgroundColor: TONES.red },
  dot: { width: 14, height: 14, borderRadius: 7, backgroundColor: TONES.red },
  square: { width: 11, height: 11, borderRadius: 2, backgroundColor: TONES.white },
});
