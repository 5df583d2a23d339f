import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

/** Growing out of nothing with a spring, turning for ever, or becoming visible or invisible after a while. */
export type Movement =
  | { kind: 'pop' }
  | { kind: 'turn'; every: number }
  | { kind: 'show' | 'hide'; after: number; lasting: number; onEnd?: () => void };

/**
 * Moves by itself from its first drawing on, however busy the application is meanwhile. Times are in milliseconds; when
 * they change, what is left of the movement follows the new ones, and only that end is reported.
 */
export interface MovingProps {
  movement: Movement;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}
