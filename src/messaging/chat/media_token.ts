import { config } from '@/config';

const KINDS = ['image', 'video', 'audio', 'document'] as const;
export type MediaKind = (typeof KINDS)[number];

export interface ParsedMedia {
  type: MediaKind;
  url: string;
  name: string;
  /** Its sender is still sending it. */
  uploading: boolean;
}

/** The text of a message that carries a file: "[image:/chat/12.jpg:garden.jpg]". */
export const mediaToken = (type: string, url: string, name: string) => `[${type}:${url}:${sanitizeName(name)}]`;

/** A name that keeps its place in a token. */
export const sanitizeName = (name: string) => (name || 'file').replace(/[|:\\/[\]]+/g, '_').replace(/\s+/g, '_');

/** The file that a message carries; undefined for a plain text. */
export function parseMedia(message: string): ParsedMedia | undefined {
  const [, kind, url = '', name] = /^\[(\w+):(.*):([^:\]]*)\]$/s.exec(message) ?? [];
  const type = KINDS.find((one) => one === kind);
  return type && { type, url, name: name || type, uploading: url === 'uploading' };
}

const PREVIEW_LENGTH = 60;

/** A message in one line, for lists, quotes and notifications. */
export function previewOf(message: string): string {
  const media = parseMedia(message);
  if (media) return `📎 ${media.name}`;
  return message.length > PREVIEW_LENGTH ? `${message.slice(0, PREVIEW_LENGTH)}…` : message;
}

const HOSTS = [config.mainServer, config.storageServer].map(originOf);

/**
 * Where a file is loaded from; "" for an address that no file of the chat has. Anybody can write such a message, and
 * loading its picture sends the session's cookie along: it must reach nothing that acts, and no stranger.
 */
export function mediaUrl(url: string): string {
  // Whoever loads it leaves the latter out: "/Hel\tper" would be "/Helper".
  if (!url || /[\t\n\f\r]/.test(url)) return '';
  const isWhole = /^https?:\/\//i.test(url);
  const address = isWhole ? url : `${originOf(config.mainServer)}/${url.replace(/^\/+/, '')}`;
  const origin = originOf(address);
  if (!HOSTS.includes(origin)) return '';
  return /^\/(helper|ws)(\/|$)/i.test(plainPath(address.slice(origin.length))) ? '' : address;
}

function originOf(address: string) {
  return /^https?:\/\/[^/?#\\]+/i.exec(address)?.[0].toLowerCase() ?? '';
}

/** As a server reads it: without escapes, parameters of single steps, empty steps and ways back. */
function plainPath(path: string) {
  let read = path.replace(/[?#].*/s, '');
  for (let before = ''; before !== read;) {
    before = read;
    read = read.replace(/%([0-9a-f]{2})/gi, (_, code: string) => String.fromCharCode(Number.parseInt(code, 16)));
  }
  const steps: string[] = [];
  for (const part of read.split(/[/\\]+/)) {
    const step = part.replace(/;.*/s, '');
    if (step === '..') steps.pop();
    else if (step && step !== '.') steps.push(step);
  }
  return `/${steps.join('/')}`;
}
