import { TONES } from '@/core/theme/tones';

import type { FaceMatch } from './face_store';

type Translate = (text: string) => string;

interface Seen {
  /** The theme's quiet colour when there is none. */
  color?: string;
  name: string;
  detail: string;
}

const COLORS = { low: TONES.orange, pending: TONES.yellow, stable: TONES.green };

/** What the screen says of who is before the camera; of nobody yet, without a match. */
export function describeMatch(match: FaceMatch | undefined, t: Translate): Seen {
  const name = match?.name ?? t('Unknown');
  if (!match) return { name, detail: t('Position yourself facing the camera…') };
  const { similarity, confidence } = match;
  if (similarity === undefined || !confidence) return { name, detail: t('No face detected') };
  return {
    name,
    color: COLORS[confidence],
    detail: `${t('Similarity')} ${(similarity * 100).toFixed(0)}% · ${confidence}`,
  };
}
