/**
 * Replaces half characters. A text that was cut in the middle of an emoji has one, and so has a name that was no UTF-8
 * on the server's disk.
 */
export const wellFormed = (text: string) => text.replace(/[\ud800-\udfff]/gu, '\ufffd');

/** Writes a text for an address or a form. The engine's own function throws on half characters. */
// eslint-disable-next-line no-restricted-globals
export const encodeText = (text: string) => encodeURIComponent(wellFormed(text));
