import { clearCookies } from '@/platform/cookies';
import { sendRequest } from '@/platform/http';
import type { WireReply, WireRequest } from '@/platform/http/types';

import { networkStatus } from './network_status';

export type { WireReply, WireRequest };

export interface Wire {
  /** Any HTTP status is a reply. Without a reply it fails with a `RequestFailed`. */
  send(request: WireRequest): Promise<WireReply>;
  clearCookies(): void;
}

/** A request that brought no usable reply. */
export class RequestFailed extends Error {
  override name = 'RequestFailed';
  constructor(
    /** For the user: a text for `t`. */
    message: string,
    /** The HTTP status; undefined when no reply came. */
    readonly status?: number,
    /** The body of a reply with an error status. */
    readonly data?: unknown,
  ) {
    super(message);
  }
}

/** Fails before anything has left the device: nothing can have been carried out. */
export class NothingSent extends RequestFailed {
  override name = 'NothingSent';
  constructor(message = 'Connection error') {
    super(message);
  }
}

const FORM = 'application/x-www-form-urlencoded';

const network: Wire = {
  async send(request) {
    if (held) await held;
    // A phone refuses to send a text of no declared type.
    const headers = typeof request.body === 'string' ? { 'Content-Type': FORM, ...request.headers } : request.headers;
    const couldLeave = networkStatus.hasLink;
    return sendRequest({ ...request, headers }).catch(() => {
      // A phone does not tell a request that took too long from a connection that broke.
      throw couldLeave || networkStatus.hasLink ? new RequestFailed('Connection error') : new NothingSent();
    });
  },
  clearCookies,
};

let held: Promise<unknown> | undefined;

/** Lets requests wait. A start would send a dozen before it has drawn anything, and draw the later for it. */
export function holdRequests(until: Promise<unknown>) {
  held = until.then(() => (held = undefined));
}

let wire = network;

export const currentWire = () => wire;

/** Tests put a demo server in the network's place; nothing puts the network back. */
export function setWire(next: Wire | undefined) {
  wire = next ?? network;
}
