/** Files that go to the main server, and the addresses of those that come from it. */
import { appendFile, type FormFile } from '@/platform/form_file';

import { CREDENTIAL_KEYS as KEYS, tokenStorage } from './credentials';
import { direct, HELPER, withQuery, type ApiReply, type DirectOptions, type Field, type Fields } from './http';

export type { FormFile };

/**
 * The address of a "/Helper" call that does not go through `api`, such as a download straight into a file: the given
 * parameters, then the session's three.
 */
export function helperUrl(params: Fields): string {
  return withQuery(HELPER, {
    ...params,
    acc_token: tokenStorage.syncGet(KEYS.TOKEN),
    acc_id: tokenStorage.syncGet(KEYS.ACC_ID) || 0,
    acc_sid: tokenStorage.syncGet(KEYS.SUB_ID) || -1,
  });
}

/**
 * Sends files and texts to a "/Helper" call as a form of several parts, in the order given. It waits for ever unless a
 * time-out is named, which then also ends the sending.
 */
export async function upload(
  params: Fields,
  parts: Readonly<Record<string, Field | FormFile>>,
  options: Pick<DirectOptions, 'timeout'> = {},
): Promise<ApiReply> {
  const form = new FormData();
  for (const [name, part] of Object.entries(parts)) {
    if (typeof part === 'object' && part) await appendFile(form, name, part);
    else if (part !== null && part !== undefined) form.append(name, String(part));
  }
  return direct(helperUrl(params), { body: form, ...options });
}
