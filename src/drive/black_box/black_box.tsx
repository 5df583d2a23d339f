import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { downloadToGallery } from '@/cameras/shared/downloader';
import { useT } from '@/core/i18n';
import { number, text, type Row } from '@/core/server/read';
import { Text } from '@/kit';

import { CameraPage, type CameraPageHandle } from '../pages/camera_page';
import { blackbox, type BlackboxTrigger } from './black_box_service';

interface BlackboxProps {
  /** Ask for the camera before. */
  active: boolean;
  /** Shows the camera's picture and how many clips were kept. */
  showPreview?: boolean;
  /** Nothing is filmed: the camera can't be had. Switch it off and tell the driver why. */
  onFailed?: (reason: string) => void;
}

/** Films the road without a pause, and keeps the seconds around an incident as a clip in the phone's gallery. */
export function Blackbox({ active, showPreview = false, onFailed }: BlackboxProps) {
  const [clips, setClips] = useState(0);
  if (!active) return null;
  return (
    <Recorder
      showPreview={showPreview}
      clips={clips}
      onClip={() => setClips((before) => before + 1)}
      onFailed={onFailed}
    />
  );
}

interface RecorderProps extends Pick<BlackboxProps, 'onFailed'> {
  showPreview: boolean;
  clips: number;
  onClip: () => void;
}

const SIGNS = { init: '…', ready: '●', error: '✗' };

function Recorder({ showPreview, clips, onClip, onFailed }: RecorderProps) {
  const t = useT();
  const page = useRef<CameraPageHandle>(null);
  const [status, setStatus] = useState<keyof typeof SIGNS>('init');
  const outstanding = useRef(new Map<string, BlackboxTrigger>());

  const cut = useEffectEvent((trigger: BlackboxTrigger) => {
    // There is no film yet.
    if (status === 'init') return;
    const { id, meta } = trigger;
    outstanding.current.set(id, trigger);
    page.current?.command({ action: 'trigger', id, preSec: meta.preSec, postSec: meta.postSec });
  });
  useEffect(() => {
    const end = blackbox.onTrigger((trigger) => cut(trigger));
    blackbox.enable();
    return () => {
      end();
      blackbox.disable();
    };
  }, []);

  const fail = (reason: string) => {
    setStatus('error');
    onFailed?.(reason);
  };
  const take = async (message: Row) => {
    if (message.type === 'ready') return setStatus('ready');
    if (message.type === 'error') {
      // Once it has filmed, one clip that fails leaves the next ones.
      return status === 'init' ? fail(text(message.msg)) : setStatus('error');
    }
    const trigger = outstanding.current.get(text(message.id));
    if (message.type !== 'clip' || !trigger) return;
    outstanding.current.delete(trigger.id);
    await keep(trigger, text(message.data), number(message.size));
    onClip();
  };

  return (
    <View style={showPreview && styles.preview} pointerEvents="none">
      <CameraPage
        ref={page}
        page="black_box"
        label={t('Black box')}
        hidden={!showPreview}
        style={styles.picture}
        onMessage={take}
        onError={fail}
      />
      {showPreview && (
        <Text variant="tiny" tone="white" style={styles.badge}>
          {`BLACKBOX ${SIGNS[status]} · ${clips} clip${clips === 1 ? '' : 's'}`}
        </Text>
      )}
    </View>
  );
}

/** An incident stays in the list of clips even when its film could not be put into the gallery. */
async function keep({ id, reason, meta }: BlackboxTrigger, film: string, sizeBytes: number) {
  const name = `torvane_bb_${reason}_${meta.ts}.webm`;
  const saved = await downloadToGallery(film, name).catch(() => undefined);
  await blackbox.saveClipMeta({ ...meta, id, reason, filename: saved?.path || name, sizeBytes });
}

const styles = StyleSheet.create({
  preview: {
    position: 'absolute',
    top: 280,
    right: 10,
    width: 120,
    height: 90,
    borderRadius: 8,
    overflow: 'hidden',
  },
  picture: { flex: 1 },
  // The page writes the time below.
  badge: { position: 'absolute', left: 4, top: 4 },
});
