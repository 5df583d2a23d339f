import type { Translate } from '@/core/i18n';
import { RequestFailed } from '@/core/server/http';
import { failureInWords } from '@/core/server/failure_texts';
import { whileCurrent } from '@/core/state/current';

import { importConfigEntry, type ConfigEntry } from '../../api/app_config';

export interface ImportOutcome {
  imported: number;
  /** Refused, or without an answer: those may have gone in all the same. */
  failed: readonly { entry: ConfigEntry; failure: unknown }[];
  /** Not sent yet, or not any more. */
  left: readonly ConfigEntry[];
}

interface ImportRun {
  outcome: Promise<ImportOutcome>;
  /** Ends it at once, without waiting for an answer that may take a minute or never come. */
  stop: () => void;
}

/** Stores the entries in turn. One that fails does not keep the next ones from going in. */
export function startImport(entries: readonly ConfigEntry[], onStep: (outcome: ImportOutcome) => void): ImportRun {
  const current = whileCurrent();
  let isStopped = false;
  let stop = () => {};
  const stopped = new Promise<never>((_, fail) => {
    stop = () => {
      isStopped = true;
      fail(new RequestFailed('Connection error'));
    };
  });
  const goesOn = () => !isStopped && current();

  const run = async () => {
    let outcome: ImportOutcome = { imported: 0, failed: [], left: entries };
    for (const [position, entry] of entries.entries()) {
      if (!goesOn()) break;
      onStep(outcome);
      const left = entries.slice(position + 1);
      try {
        await Promise.race([importConfigEntry(entry, goesOn), stopped]);
        outcome = { ...outcome, left, imported: outcome.imported + 1 };
      } catch (failure) {
        outcome = { ...outcome, left, failed: [...outcome.failed, { entry, failure }] };
      }
    }
    return outcome;
  };
  return { outcome: run(), stop };
}

/** What is not known to have gone in. */
export const notImported = ({ failed, left }: ImportOutcome) => [...failed.map(({ entry }) => entry), ...left];

const NO_ANSWER = 'The server did not answer, and these may have gone in';

/** How many went in, and by name which did not, and why. */
export function tellImport({ imported, failed, left }: ImportOutcome, t: Translate) {
  const keys = new Map<string, string[]>();
  for (const { entry, failure } of failed) {
    const reason = t(failureInWords(failure, { refused: 'Failed', unreachable: NO_ANSWER }));
    keys.set(reason, [...(keys.get(reason) ?? []), entry.config_key]);
  }
  const counts = [
    `${t('Imported')} ${imported} ${t('entries')}`,
    ...(failed.length ? [`${failed.length} ${t('failed')}`] : []),
    ...(left.length ? [`${left.length} ${t('not sent')}`] : []),
  ];
  return [
    counts.join(' — '),
    ...[...keys].map(([reason, all]) => `${reason}\n${all.join(', ')}`),
    ...(counts.length > 1 ? [t('What is missing is left in the text, to be imported again.')] : []),
  ].join('\n\n');
}
