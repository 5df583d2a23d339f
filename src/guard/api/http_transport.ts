import { report } from '@/core/report';
import { upload } from '@/core/server/files';
import { accountParams, api, RequestFailed, type ApiReply, type Fields } from '@/core/server/http';
import { parseJson, record } from '@/core/server/read';
import { whileCurrent } from '@/core/state/current';
import { keptFiles } from '@/platform/kept_files';

import { PvApiError, unwrap, type GuardTransport } from './transport';

const SELECTOR = { plug: 'Patrova', package: 'patrova' };
/** Without an end one stalled photo would hold back all that waits behind it. */
const LONGEST_UPLOAD = 300_000;

/** The guard plug-in of the main server. */
export const httpTransport: GuardTransport = {
  get: (task, params = {}) => exchange(() => api.get('', { params: { ...SELECTOR, task, ...params } })),
  post: (task, fields = {}) => exchange(() => api.post('', { task, ...fields }, { params: SELECTOR })),
  async upload(task, { params, filePath, filename, mime }) {
    const current = whileCurrent();
    const uri = await keptFiles.addressOf(filePath).catch(() => undefined);
    if (!uri) throw new PvApiError('FILE_MISSING', 'The file is no longer on the phone', false);
    if (!current()) throw new PvApiError('NETWORK', 'Network error', true);
    const query = filled({ ...SELECTOR, task, ...accountParams(), ...params, _rnd: Date.now() });
    const file = { uri, name: filename, type: mime };
    return exchange(() => upload(query, { file }, { timeout: LONGEST_UPLOAD }).catch(readFailedUpload));
  },
};

async function exchange(send: () => Promise<Pick<ApiReply, 'data'>>) {
  try {
    return unwrap((await send()).data);
  } catch (failure) {
    throw toApiError(failure);
  }
}

const filled = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).filter(([, value]) => value !== null && value !== undefined && value !== ''),
  );

/** The server took too long, or has too much to do. */
const PASSING_STATUSES = [408, 429];

export function toApiError(failure: unknown): PvApiError {
  if (failure instanceof PvApiError) return failure;
  const status = failure instanceof RequestFailed ? (failure.status ?? 0) : 0;
  if (status === 404) return new PvApiError('NOT_FOUND_ENDPOINT', 'Endpoint not found', false);
  if (status >= 500) return new PvApiError('SERVER_ERROR', `HTTP ${status}`, true);
  if (status >= 400) {
    return new PvApiError(`HTTP_${status}`, `HTTP ${status}`, PASSING_STATUSES.includes(status));
  }
  report('guard request', failure);
  return new PvApiError('NETWORK', (failure instanceof Error && failure.message) || 'Network error', true);
}

/** Whoever refuses a file, such as a proxy for its size, says so by the status; the server itself in its usual words. */
function readFailedUpload(failure: unknown) {
  if (!(failure instanceof RequestFailed) || failure.status === undefined) throw failure;
  const { status, data } = failure;
  const reply = record(typeof data === 'string' ? parseJson(data) : data);
  if (status === 404 || status >= 500 || PASSING_STATUSES.includes(status) || reply.success !== false) throw failure;
  return { data: reply };
}
