import { upload } from '@/core/server/files';
import { RequestFailed } from '@/core/server/http';
import { flag, isRecord, parseJson, record, text } from '@/core/server/read';
import { Refused } from '@/core/server/replies';
import type { PickedFile } from '@/platform/photo_picker/types';

import { mediaToken, sanitizeName, type MediaKind } from '../chat/media_token';
import type { ConversationKey } from '../chat/records';

const MAX_FILE_SIZE = 50 * 1024 * 1024;
export const isTooLarge = ({ size = 0 }: PickedFile) => size > MAX_FILE_SIZE;
/** A stalled file would keep the conversation busy for ever. */
const LONGEST_UPLOAD = 300_000;

function mediaTypeOf(type: string): MediaKind {
  const kind = (['image', 'video', 'audio'] as const).find((one) => type.startsWith(`${one}/`));
  return kind ?? 'document';
}

/** Stores a file on the server and gives the message that carries it. Fails with a text for the user. */
export async function uploadChatMedia(file: PickedFile, key: ConversationKey): Promise<string> {
  if (isTooLarge(file)) throw new Refused('File too large (max 50 MB)');
  const mediaType = mediaTypeOf(file.type);
  const name = sanitizeName(file.name);
  const { uri, type } = file;
  const parts = { file: { uri, name, type }, chatSessionId: key, mediaType };
  const selector = { plug: 'ChatUpload', package: 'chat', task: 'upload' };
  // Only the body tells whether it was stored, whatever the status.
  const data = await upload(selector, parts, { timeout: LONGEST_UPLOAD }).then(
    (reply) => reply.data,
    (failure: unknown) => {
      if (failure instanceof RequestFailed && failure.status !== undefined) return failure.data;
      throw failure;
    },
  );
  const reply = typeof data === 'string' ? parseJson(data) : data;
  if (!isRecord(reply)) throw new Refused('Upload failed (invalid response)');
  if (!flag(reply.success)) throw new Refused(text(reply.message) || 'Upload failed');
  const stored = record(reply.data);
  const url = text(stored.url).replace(/\s+/g, '_');
  if (!url) throw new Refused('Upload failed (no url)');
  return mediaToken(text(stored.type) || mediaType, url, name);
}
