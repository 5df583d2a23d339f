/*
 * Puts two lines of text on the camera picture: a coloured state and, once the page is ready, the
 * figures behind it or the note that no face is seen. The result comes from the shared fatigue
 * service by subscription; the page's status and frame rate come as props.
 */
import { useEffect, useState } from 'react';

import { useT, type TextKey } from '@/core/i18n';
import { Text, TONES } from '@/kit';

import { fatigue, type FatigueLevel } from './fatigue_service';

/** Of the page that looks for the eyes. */
export type FatigueStatus = 'init' | 'ready' | 'error';

const LEVELS: Record<FatigueLevel, { label: TextKey; color: string }> = {
  0: { label: 'OK', color: TONES.green },
  1: { label: 'Mild fatigue', color: TONES.yellow },
  2: { label: 'Advanced fatigue', color: TONES.orange },
  3: { label: 'CRITICAL: wake up!', color: TONES.red },
};

/** What is found in the picture that it lies on. */
export function FatigueBadge({ status, fps }: { status: FatigueStatus; fps: number }) {
  const t = useT();
  const [result, setResult] = useState(() => fatigue.getResult());
  // The subscription tells the last result at once, so a sample that comes between the first
  // render and this effect is not missed.
  useEffect(() => fatigue.subscribe(setResult), []);

  const { label, color } = LEVELS[result.level];
  const state = { init: t('Init...'), ready: result.level === 0 ? label : t(label), error: t('Error') }[status];
  const figures = `PERCLOS ${result.perclos}% · EAR ${result.ear.toFixed(2)} · ${fps} fps`;
  return (
    <>
      <Text variant="note" weight="bold" color={color}>
        {state}
      </Text>
      {status === 'ready' && (
        <Text variant="note" tone="white">
          {result.hasFace ? figures : t('No face detected')}
        </Text>
      )}
    </>
  );
}
