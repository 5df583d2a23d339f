import { TONES } from '@/core/theme/tones';

import { CAMERA_COLORS } from '../kit';
import type { CameraFileEntry } from './entries';

/** Of whatever says that a filter hides files. */
export const FILTERING = TONES.green;

export const TYPE_GLYPHS = { video: 'Play', image: 'image2', other: 'document1' } as const;

/** What a press on a file does, for a screen reader. */
export const OPENING = { video: 'Play', image: 'Show picture', other: 'Open¦open the file' } as const;

export const SHARE = { label: 'Share', glyph: 'share-alternitive', color: CAMERA_COLORS.accent } as const;
export const DOWNLOAD = { label: 'Download', glyph: 'download1', color: TONES.green } as const;
export const DELETE = { label: 'Delete', glyph: 'trash1', color: TONES.red } as const;

export const colorOf = ({ event }: CameraFileEntry) => event?.color ?? CAMERA_COLORS.accent;
