/** The part that the sheet takes at most: of the window's height, or of its width where it stands beside the map. */
export const SHEET_PART = 0.45;

/** A window lower than this, as a phone's that lies on its side, has no room for the sheet below the map. */
export const standsBeside = (windowHeight: number) => windowHeight < 480;
