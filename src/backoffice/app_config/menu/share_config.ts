import { Refused } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { files } from '@/platform/files';
import { shareLocalFile } from '@/platform/share';

import { exportConfig, serializeConfig } from '../../api/app_config';

const FILE = { filename: 'app_config_export.json', mimeType: 'text/plain' };

/** The whole table as a file: too long a text for a message. */
export async function shareConfig() {
  const current = whileCurrent();
  const entries = await exportConfig();
  if (!entries.length) throw new Refused('Nothing to export.');
  // It holds passwords, which whoever has signed in meanwhile is not offered.
  if (!current()) return;
  const uri = await files.write(new TextEncoder().encode(serializeConfig(entries)), FILE.filename);
  await shareLocalFile(uri, FILE);
}
