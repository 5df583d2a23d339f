/*
 * Translates between Node's HTTP objects and the plain DemoRequest and DemoReply that the rest of
 * the server works with. readRequest collects address, form fields and files into one request; on
 * the way back packed may compress a JSON reply and send writes it out. send compresses nothing
 * itself, so a caller asks takesGzip first and passes the reply through packed. allowOrigins has
 * to run before send, since no header can be set once the head is written.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { gzipSync } from 'node:zlib';

import { readForm, type PartsForm } from '../form';
import type { DemoReply, DemoRequest } from '../types';

/** Shorter answers fit into one packet as they are. */
const WORTH_PACKING = 1000;
const JSON_TYPE = 'application/json; charset=utf-8';
/** A file of 50 MB, and what goes with it. */
const LARGEST_BODY = 51 * 1024 * 1024;

export async function readRequest(request: IncomingMessage, url: URL): Promise<DemoRequest> {
  const params = Object.fromEntries(url.searchParams);
  let body: string | undefined;
  let files: DemoRequest['files'];
  if (request.method === 'POST') {
    const parts: Buffer[] = [];
    let size = 0;
    for await (const part of request) {
      parts.push(part as Buffer);
      size += (part as Buffer).length;
      // Checked as each part arrives, so an endless upload is given up at most one part beyond the
      // limit instead of filling the memory. The caller gets a rejected promise.
      if (size > LARGEST_BODY) throw new Error('The request is too large');
    }
    const type = request.headers['content-type'] ?? '';
    const sent = Buffer.concat(parts);
    if (type.includes('multipart')) {
      // Response serves only as a parser here; it needs the original content type, which carries
      // the boundary between the parts.
      const read = await new Response(sent, { headers: { 'Content-Type': type } }).formData();
      const form = await readForm(read as unknown as PartsForm);
      Object.assign(params, form.params);
      files = form.files;
    } else body = sent.toString();
    // A form's fields replace query parameters of the same name. The raw text stays in `body` as
    // well, unlike with multipart, where `body` remains undefined.
    if (body && type.includes('urlencoded')) Object.assign(params, Object.fromEntries(new URLSearchParams(body)));
  }
  const method = request.method === 'POST' || request.method === 'DELETE' ? request.method : 'GET';
  return { method, path: url.pathname, params, cookie: request.headers.cookie, body, files };
}

export const takesGzip = (request: IncomingMessage) => /\bgzip\b/.test(String(request.headers['accept-encoding']));

/** Data travels packed, as from any web server: a vehicle's day is a ninth as long then. */
export function packed(reply: DemoReply): DemoReply {
  const { body, type = JSON_TYPE, headers } = reply;
  if (body instanceof Uint8Array || !type.startsWith('application/json')) return reply;
  const text = typeof body === 'string' ? body : JSON.stringify(body ?? null);
  if (text.length < WORTH_PACKING) return reply;
  // The type is written out because the body is bytes from here on, which send would otherwise
  // label as plain text.
  return { ...reply, type, body: gzipSync(text, { level: 1 }), headers: { ...headers, 'Content-Encoding': 'gzip' } };
}

/** A browser's page from another port may ask too, with its cookies. */
export function allowOrigins(request: IncomingMessage, response: ServerResponse) {
  const { origin, 'access-control-request-headers': asked } = request.headers;
  if (!origin) return;
  // The caller's origin is repeated rather than "*", which browsers refuse for requests with
  // cookies.
  response.setHeader('Access-Control-Allow-Origin', origin);
  response.setHeader('Access-Control-Allow-Credentials', 'true');
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, PATCH, DELETE, OPTIONS');
  response.setHeader('Access-Control-Expose-Headers', 'Location');
  response.setHeader('Access-Control-Max-Age', '600');
  response.setHeader('Vary', 'Origin');
  if (asked) response.setHeader('Access-Control-Allow-Headers', asked);
}

export function send(response: ServerResponse, { status, body, type, headers }: DemoReply) {
  const raw = typeof body === 'string' || body instanceof Uint8Array;
  const usual = raw ? 'text/plain; charset=utf-8' : JSON_TYPE;
  response.writeHead(status, { 'Content-Type': type ?? usual, ...headers });
  response.end(raw ? body : JSON.stringify(body ?? null));
}
