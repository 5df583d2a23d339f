import type { Translate } from '@/core/i18n';
import { failureInWords } from '@/core/server/replies';

import { importConfigEntries, type ConfigEntry, type ImportOutcome } from '../../api/app_config';

interface ImportRun {
  outcome: Promise<ImportOutcome>;
  /** Ends it at once. The entry that is on its way then may still go in, and counts as one that has not. */
  stop: () => void;
}

export function startImport(entries: readonly ConfigEntry[], onStep: (outcome: ImportOutcome) => void): ImportRun {
  let latest: ImportOutcome = { imported: 0, failed: [] };
  let wanted = true;
  let end = (_: ImportOutcome) => {};
  const stopped = new Promise<ImportOutcome>((resolve) => (end = resolve));
  const run = importConfigEntries(entries, {
    wanted: () => wanted,
    onStep(outcome) {
      if (!wanted) return;
      latest = outcome;
      onStep(outcome);
    },
  });
  return {
    outcome: Promise.race([run, stopped]),
    stop() {
      wanted = false;
      end(latest);
    },
  };
}

/** What is not known to have gone in, in the order in which it was sent. */
export const notImported = (entries: readonly ConfigEntry[], { imported, failed }: ImportOutcome) => [
  ...failed.map(({ entry }) => entry),
  ...entries.slice(imported + failed.length),
];

const NO_ANSWER = 'The server did not answer, and these may have gone in';

/** How many went in, and by name which did not, and why. */
export function tellImport(entries: readonly ConfigEntry[], outcome: ImportOutcome, t: Translate) {
  const { imported, failed } = outcome;
  const left = entries.length - imported - failed.length;
  const counts = [
    `${t('Imported')} ${imported} ${t('entries')}`,
    failed.length > 0 && `${failed.length} ${t('failed')}`,
    left > 0 && `${left} ${t('not sent')}`,
  ];
  const keys = new Map<string, string[]>();
  for (const { entry, failure } of failed) {
    const reason = t(failureInWords(failure, { refused: 'Failed', unreachable: NO_ANSWER }));
    keys.set(reason, [...(keys.get(reason) ?? []), entry.config_key]);
  }
  const reasons = [...keys].map(([reason, all]) => `${reason}: ${all.join(', ')}`);
  const rest = failed.length + left > 0 && t('What is missing is left in the text, to be imported again.');
  return [counts.filter(Boolean).join(' — '), ...reasons, rest].filter(Boolean).join('\n\n');
}
