/*
 * Turns pasted JSON into a run of startImport, and keeps the sheet in step with it. Pressing the
 * save bar parses the text, and useWrite asks before the run begins. While it is busy, the step
 * callback feeds the progress note and the Stop button ends the run. The outcome then decides
 * whether the sheet closes or stays open with the entries that remain.
 */
import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useWrite } from '@/core/state/write';
import { Button, Editor, FormField, SaveBar } from '@/kit';

import { parseConfigExport, serializeConfig, type ConfigEntry } from '../../api/app_config';
import { notImported, startImport, tellImport } from './import_run';

interface ImportSheetProps {
  onImported: () => void;
  onClose: () => void;
}

/** Takes the text of an export. Each entry is a request of its own, so it shows how far it is, and can be stopped. */
export function ImportSheet({ onImported, onClose }: ImportSheetProps) {
  const t = useT();
  const { write, busy } = useWrite();
  const [text, setText] = useState('');
  const [progress, setProgress] = useState('');
  const [stop, setStop] = useState<() => void>();
  const title = t('Import');

  const run = (entries: readonly ConfigEntry[]) => {
    const started = startImport(entries, ({ failed, left }) => {
      // left still holds the entry about to be sent, so this counts the finished ones, failed ones
      // included: with 5 entries and 3 left it reads 2 / 5.
      const sent = `${entries.length - left.length} / ${entries.length}`;
      setProgress(failed.length ? `${sent} — ${failed.length} ${t('failed')}` : sent);
    });
    // React calls a function handed to a state setter as an updater. The wrapper makes it store
    // stop instead of running it, which would end the import at once.
    setStop(() => started.stop);
    return started.outcome;
  };
  const start = () => {
    const entries = parseConfigExport(text);
    if (!entries) return Alert.alert(title, t('Invalid JSON format: expected array'));
    if (!entries.length) return Alert.alert(title, t('Nothing to import.'));
    write(() => run(entries), {
      ask: {
        title,
        text: `${entries.length} ${t('entries')} — ${t('Existing keys will be overwritten. Continue?')}`,
        accept: title,
        danger: true,
      },
      title,
      ended: onImported,
      done(outcome) {
        // Failed and unsent entries replace the text, so that another press sends those alone. A
        // stopped run also resolves with an outcome rather than rejecting, so its rest is kept in
        // the same way.
        const rest = notImported(outcome);
        if (rest.length) setText(serializeConfig(rest));
        else onClose();
      },
      tell: (outcome) => ({ title, text: tellImport(outcome, t) }),
    });
  };

  return (
    <Editor
      title={title}
      subtitle={t('Paste a JSON export')}
      changed={text.trim() !== ''}
      saving={busy}
      footer={
        <SaveBar title={title} saving={busy} note={busy ? progress : undefined} onPress={start}>
          {busy && <Button title={t('Stop¦end it now')} variant="secondary" onPress={stop} />}
        </SaveBar>
      }
      onClose={onClose}
    >
      <FormField
        label="JSON export"
        hint="An array of entries, as produced by Export."
        value={text}
        onChange={setText}
        disabled={busy}
        multiline
        lines={16}
        autoFocus
      />
    </Editor>
  );
}
