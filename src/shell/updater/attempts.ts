import { integer, isRecord, parseJson } from '@/core/server/read';
import { storage } from '@/platform/storage';

const KEY = 'torvane_update_attempts';
const LIMIT = 2;

/**
 * A published package may carry a lower version code than the manifest announces. Installing it changes nothing, and
 * without this record it would be offered at every start.
 */
interface Attempts {
  /** The offered version. */
  versionCode: number;
  /** How often its installation was begun. */
  attempts: number;
  /** What was installed when that was last done, 0 when it was not known. */
  fromVersionCode: number;
}

export async function triedInVain(offered: number, installed: number) {
  const last = await readAttempts();
  return last?.versionCode === offered && last.fromVersionCode === installed && last.attempts >= LIMIT;
}

export async function countAttempt(offered: number, installed: number) {
  const last = await readAttempts();
  const attempts = last?.versionCode === offered ? last.attempts + 1 : 1;
  const next: Attempts = { versionCode: offered, attempts, fromVersionCode: installed };
  await storage.set(KEY, JSON.stringify(next)).catch(() => {});
}

export const forgetAttempts = () => storage.remove(KEY).catch(() => {});

async function readAttempts(): Promise<Attempts | undefined> {
  const stored = parseJson(await storage.get(KEY).catch(() => null));
  if (!isRecord(stored)) return undefined;
  const { versionCode, attempts, fromVersionCode } = stored;
  return {
    versionCode: integer(versionCode),
    attempts: integer(attempts),
    fromVersionCode: integer(fromVersionCode),
  };
}
