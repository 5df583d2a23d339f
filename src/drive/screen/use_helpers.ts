import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { askCameraPermission } from '@/platform/camera';

/** What the phone's cameras do on a drive. */
export type Helper = 'camera' | 'detector' | 'fatigue' | 'blackBox';

const NAMES = {
  camera: 'Camera',
  detector: 'Object detection',
  fatigue: 'Fatigue detection',
  blackBox: 'Black box',
} as const;

export interface Helpers {
  isOn: Readonly<Record<Helper, boolean>>;
  /** Asks for the camera first; without it a helper stays off. */
  toggle(helper: Helper): void;
  /** Its page can't film: it goes off, and the driver is told why. */
  fail(helper: Helper, reason: string): void;
  /** The camera's picture goes to the gallery. */
  isRecording: boolean;
  setRecording(on: boolean): void;
}

/** They stay as they were set from one drive to the next, until the application ends. */
export function useHelpers(): Helpers {
  const t = useT();
  const [isOn, setOn] = useState({ camera: false, detector: false, fatigue: false, blackBox: false });
  const [isRecording, setRecording] = useState(false);
  const set = (helper: Helper, on: boolean) => setOn((before) => ({ ...before, [helper]: on }));
  return {
    isOn,
    isRecording,
    setRecording,
    async toggle(helper) {
      if (isOn[helper]) return set(helper, false);
      if (await askCameraPermission()) set(helper, true);
      else Alert.alert('Camera', t('The camera permission was refused.'));
    },
    fail(helper, reason) {
      set(helper, false);
      Alert.alert(t(NAMES[helper]), t(reason));
    },
  };
}
