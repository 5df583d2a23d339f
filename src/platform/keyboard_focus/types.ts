import type { View } from 'react-native';

/**
 * For a view that covers its screen and is no window of its own, which would see to this by itself: it takes the focus
 * and the escape key. The function that it gives ends that, and puts the focus back where it was.
 */
export type HoldFocus = (view: View, onEscape: () => void) => () => void;

/** Puts the focus where a key was last pressed on the page that is shown again. */
export type ReturnFocus = () => void;
