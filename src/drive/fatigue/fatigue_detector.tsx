import { useEffect, useRef, useState } from 'react';

import { useT } from '@/core/i18n';
import { flag, number, text, type Row } from '@/core/server/read';

import { SelfiePage } from '../shared/selfie_page';
import { warn } from '../sound/warnings';
import { FatigueBadge, type FatigueStatus } from './fatigue_badge';
import { fatigue } from './fatigue_service';

interface FatigueDetectorProps {
  /** Ask for the camera before. */
  active: boolean;
  /** Shows the camera's picture and what is found in it. */
  showPreview?: boolean;
  /** Nobody watches the driver: the camera or the models can't be had. Switch it off and tell him why. */
  onFailed?: (reason: string) => void;
}

/** So many frames in a row that can't be looked at, some seconds: the others will fail too. */
const LOST_FRAMES = 30;

/** Watches the driver's eyes through the front camera, and wakes him. */
export function FatigueDetector({ active, ...props }: FatigueDetectorProps) {
  return active && <Detection {...props} />;
}

function Detection({ showPreview = false, onFailed }: Omit<FatigueDetectorProps, 'active'>) {
  const t = useT();
  const [status, setStatus] = useState<FatigueStatus>('init');
  const [fps, setFps] = useState(0);
  const lostFrames = useRef(0);

  useEffect(() => {
    const stop = fatigue.subscribeAlert((level) => warn(`fatigue${level}`));
    return () => {
      stop();
      fatigue.reset();
    };
  }, []);

  const take = (message: Row) => {
    if (message.type === 'sample') {
      lostFrames.current = 0;
      fatigue.pushSample(number(message.ear), flag(message.hasFace));
      if (number(message.fps)) setFps(number(message.fps));
    } else if (message.type === 'ready') {
      setStatus('ready');
    } else if (message.type === 'error') {
      setStatus('error');
      lostFrames.current += 1;
      // A single frame that fails later leaves the others.
      if (status === 'init' || lostFrames.current === LOST_FRAMES) onFailed?.(text(message.msg));
    }
  };
  const fail = (reason: string) => {
    setStatus('error');
    onFailed?.(reason);
  };

  return (
    <SelfiePage
      page="fatigue"
      label={t('Fatigue detection')}
      preview={showPreview ? { top: 80, badge: <FatigueBadge status={status} fps={fps} /> } : undefined}
      onMessage={take}
      onError={fail}
    />
  );
}
