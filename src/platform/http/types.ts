export interface WireRequest {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE';
  url: string;
  headers: Record<string, string>;
  body?: string | FormData;
  /** Milliseconds until the reply's last byte; 0 waits for ever. */
  timeout: number;
  binary: boolean;
  /** Whether the server's cookies are kept and sent. */
  cookies: boolean;
  /** Keeps it out of the device's HTTP cache, which stores whole addresses in the clear. */
  secret: boolean;
}

export interface WireReply {
  status: number;
  /** Named in small letters. */
  headers: Record<string, string>;
  body: string | ArrayBuffer;
}

/** Any HTTP status is a reply. Fails without one, and for an address or a header that cannot be sent. */
export type SendRequest = (request: WireRequest) => Promise<WireReply>;
