export const root: string;
export const webFolder: string;
export function bin(name: string): string;
export function giveUp(message: string): never;
/** Builds the application for the browser when something changed since the last time. */
export function buildWeb(): Promise<void>;
export function chromium(): Promise<string>;
