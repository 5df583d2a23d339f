import type { Fields } from '@/core/server/http';
import { flag, isRecord, record, text, type Row } from '@/core/server/read';

export class PvApiError extends Error {
  override name = 'PvApiError';
  constructor(
    readonly code: string,
    message: string,
    /** The same request may succeed later. */
    readonly transient: boolean,
    /** Tells the support which request it was. */
    readonly cid?: string,
  ) {
    super(message);
  }
}

/** There is no guard service for this account. */
export const BACKEND_ABSENT_CODES: readonly string[] = [
  'UNKNOWN_TASK',
  'NOT_FOUND_ENDPOINT',
  'INVALID_RESPONSE',
  'TENANT_DISABLED',
];

const TRANSIENT_CODES = ['SERVER_ERROR', 'NOT_AUTHENTICATED', 'RUN_NOT_FOUND'];

export interface GuardFile {
  /** Sent beside the file. */
  params: Fields;
  filePath: string;
  filename: string;
  mime: string;
}

/** How the guard's tasks reach a server. Whatever fails, fails with a `PvApiError`. */
export interface GuardTransport {
  get(task: string, params?: Fields): Promise<Row>;
  post(task: string, fields?: Fields): Promise<Row>;
  upload(task: string, file: GuardFile): Promise<Row>;
}

/** A gateway or a hotspot may answer in the server's place, with some JSON of its own. */
const isOurs = ({ success, data, rows }: Row) => flag(success) || isRecord(data) || Array.isArray(rows);

/** The reply itself. One that says that it failed is thrown, and so is what the server has not said. */
export function unwrap(answer: unknown): Row {
  const reply = record(answer);
  if (reply.success !== false) {
    if (isOurs(reply)) return reply;
    throw new PvApiError('INVALID_RESPONSE', 'Invalid server response', true);
  }
  const code = text(reply.code) || 'SERVER_ERROR';
  const cid = typeof reply.cid === 'string' ? reply.cid : undefined;
  throw new PvApiError(code, text(reply.msg) || text(reply.message) || code, TRANSIENT_CODES.includes(code), cid);
}
