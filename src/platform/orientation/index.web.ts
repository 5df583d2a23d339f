import type { Orientation } from './types';

export const OrientationModule: Orientation = undefined;
