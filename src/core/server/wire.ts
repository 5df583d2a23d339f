import { clearCookies } from '@/platform/cookies';
import { sendRequest } from '@/platform/http';
import type { WireReply, WireRequest } from '@/platform/http/types';

import { networkStatus } from './network_status';

export type { WireReply, WireRequest };

export interface Wire {
  /** Any HTTP status is a reply. Without a reply it fails with a `RequestFailed`. */
  send(request: WireRequest): Promise<WireReply>;
  clearCookies(): void;
  /** Lets everything go first that is asked at the same time, then waits for a connection that nobody else needs. */
  giveWay?(): Promise<void>;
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

/** A browser has six connections to a server, a phone five. What comes later waits for an answer. */
const MOST_BESIDE = 2;
const MOMENT = 500;
const MOST_MOMENTS = 20;

let out = 0;

const network: Wire = {
  async send(request) {
    if (held) await held;
    // A phone refuses to send a text of no declared type.
    const headers = typeof request.body === 'string' ? { 'Content-Type': FORM, ...request.headers } : request.headers;
    const couldLeave = networkStatus.hasLink;
    out += 1;
    return sendRequest({ ...request, headers })
      .catch(() => {
        // A phone does not tell a request that took too long from a connection that broke.
        throw couldLeave || networkStatus.hasLink ? new RequestFailed('Connection error') : new NothingSent();
      })
      .finally(() => (out -= 1));
  },
  clearCookies,
  async giveWay() {
    if (held) await held;
    for (let moment = 0; moment < MOST_MOMENTS && (!moment || out > MOST_BESIDE); moment++) {
      await new Promise((done) => setTimeout(done, MOMENT));
    }
  },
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
