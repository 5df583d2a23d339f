import { useEffect, useRef, useState } from 'react';

import { useT } from '@/core/i18n';
import { flag, number, text, type Row } from '@/core/server/read';
import { device } from '@/platform/device';

import { SelfiePage } from '../shared/selfie_page';
import { AlertSound } from '../sound/alert_sounds';
import { FatigueBadge, type FatigueStatus } from './fatigue_badge';
import { fatigue, type FatigueAlert } from './fatigue_service';

interface FatigueDetectorProps {
  /** Ask for the camera before. */
  active: boolean;
  /** Shows the camera's picture and what is found in it. */
  showPreview?: boolean;
  /** Nobody watches the driver: the camera or the models can't be had. Switch it off and tell him why. */
  onFailed?: (reason: string) => void;
}

const ALARMS: Record<FatigueAlert, { beep: () => void; vibration: number[] }> = {
  1: { beep: AlertSound.beepWarning, vibration: [0, 200] },
  2: { beep: AlertSound.beepDanger, vibration: [0, 300, 100, 300] },
  3: { beep: AlertSound.beepCritical, vibration: [0, 500, 200, 500, 200, 500] },
};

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
    const stop = fatigue.subscribeAlert((level) => {
      ALARMS[level].beep();
      device.vibrate(ALARMS[level].vibration);
    });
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
