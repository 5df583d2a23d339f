/** Vibrates in a pattern (pause first, in milliseconds) over and over until the function given is called. */
export type Ring = (pattern: number[]) => () => void;
