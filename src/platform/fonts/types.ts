/** Font files, as they are imported, by the family that texts name them by. */
export type FontFiles = Readonly<Record<string, number>>;
