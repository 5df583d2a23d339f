export const root: string;
export const webFolder: string;
export function bin(name: string): string;
export function giveUp(message: string): never;
/** Makes public/embedded, the pages that ship with their libraries and models. */
export function makeEmbeddedPages(): Promise<void>;
/** Builds the application for the browser when something changed since the last time. */
export function buildWeb(): Promise<void>;
/** The file of a flavour's Android bundle as text, built when something changed since the last time. */
export function androidScript(flavor: string): Promise<string>;
export function chromium(): Promise<string>;
