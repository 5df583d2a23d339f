/** Covers the screen during a call. There are no calls yet. */
export const CallOverlay = () => null;
