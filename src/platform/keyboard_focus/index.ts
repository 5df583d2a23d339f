import type { HoldFocus, ReturnFocus } from './types';

/** A phone has its back button, and its screen reader leaves what is hidden from it. */
export const holdFocus: HoldFocus = () => () => {};
export const returnFocus: ReturnFocus = () => {};
