import { Refused } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { files } from '@/platform/files';
import { shareLocalFile } from '@/platform/share';

import { exportConfig, serializeConfig } from '../../api/app_config';

const FILE = { filename: 'app_config_export.json', mimeType: 'text/plain' };

/** Whoever is handed the file, such as a mail program, may read it only after the share sheet has closed. */
const KEPT_FOR = 10 * 60_000;

let copy = '';
let removal: ReturnType<typeof setTimeout> | undefined;

/** The whole table as a file: too long a text for a message. */
export async function shareConfig() {
  const current = whileCurrent();
  const entries = await exportConfig();
  if (!entries.length) throw new Refused('Nothing to export.');
  // It holds passwords: whoever has signed in meanwhile is not offered it, and no copy is left behind.
  if (!current()) return;
  await removeCopy();
  copy = await files.write(new TextEncoder().encode(serializeConfig(entries)), FILE.filename);
  await shareLocalFile(copy, FILE, current).finally(() => {
    removal = setTimeout(removeCopy, KEPT_FOR);
  });
}

async function removeCopy() {
  clearTimeout(removal);
  if (copy) await files.remove(copy).catch(() => {});
  copy = '';
}
