import type { IncomingMessage, ServerResponse } from 'node:http';

/** Takes over a request for a video stream, a clip or the relay; true when it was one. */
export function videoRoutes(_request: IncomingMessage, _response: ServerResponse, _url: URL): boolean {
  return false;
}
