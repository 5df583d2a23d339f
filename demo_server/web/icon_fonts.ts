import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { DemoReply } from '../types';

/** A report's pages stand in a frame without an origin, and a browser gives it no font that is not open to all. */
const headers = { 'Access-Control-Allow-Origin': '*', 'Cache-Control': 'max-age=3600' };

/** The two icon fonts of the web client, with their style sheets. */
export function iconFonts(path: string): DemoReply | undefined {
  const [, name, ending] = /^\/fonts\/(icomoon|logomoon)\/\1\.(css|ttf)$/.exec(path) ?? [];
  if (!name) return undefined;
  const sheet = `@font-face { font-family: ${name}; src: url(${name}.ttf) format("truetype"); font-display: block; }\n`;
  if (ending === 'css') return { status: 200, type: 'text/css', headers, body: sheet };
  const body = readFileSync(join(__dirname, '../../src/assets/fonts', `${name}.ttf`));
  return { status: 200, type: 'font/ttf', headers, body };
}
