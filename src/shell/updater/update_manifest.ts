import { config } from '@/config';
import { direct, RequestFailed } from '@/core/server/http';
import { fields, flag, integer, isRecord, record, text, type Row } from '@/core/server/read';

/** The texts that the prompt speaks. */
export type PromptLang = 'fr' | 'en';

export type OfferedUpdate = ReturnType<typeof readUpdate>;
const readUpdate = fields({
  packageName: text,
  versionName: text,
  versionCode: integer,
  /** Bytes. */
  size: integer,
  url: text,
  releaseDate: text,
  releaseNotes: text,
  /** It cannot be put off. */
  mandatory: flag,
});

const TIMEOUT = 30_000;

/** What the maker's site offers for each package name. */
export type UpdateManifest = { apps: Row };

export async function fetchManifest(): Promise<UpdateManifest> {
  const reply = await direct(`${config.updateSite}/beta/manifest.json`, {
    params: { _: Date.now() },
    headers: { 'Cache-Control': 'no-cache' },
    timeout: TIMEOUT,
  }).catch((failure: unknown) => {
    throw failure instanceof RequestFailed && failure.status ? new Error(`Manifest HTTP ${failure.status}`) : failure;
  });
  const { apps } = record(reply.data);
  if (!isRecord(apps)) throw new Error('Manifest without apps');
  return { apps };
}

export const versionCodeOf = (entry: Row) => integer(entry.versionCode);

export function readOffer(packageName: string, entry: Row, lang: PromptLang): OfferedUpdate {
  const notes = entry.releaseNotes;
  if (!isRecord(notes)) throw new Error('Manifest without release notes');
  return readUpdate({ ...entry, packageName, releaseNotes: text(notes[lang]) || notes.fr });
}

/** An address that is the developer's own machine or network, where a demonstration runs. */
const PRIVATE = /^http:\/\/(localhost|127\.|10\.|192\.168\.|172\.(1[6-9]|2\d|3[01])\.)/;

/** Packages come over an encrypted connection; only a demonstration's own server has none. */
export const isSafeSource = (url: string) =>
  /^https:\/\//i.test(url) || (PRIVATE.test(config.updateSite) && url.startsWith(`${config.updateSite}/`));
