/** Which ways the application may be turned. Undefined where a window has no way up, as in a browser. */
export type Orientation = { unlock(): void; lockPortrait(): void } | undefined;
