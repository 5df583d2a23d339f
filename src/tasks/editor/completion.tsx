import { useState } from 'react';

import { useT, type TextKey } from '@/core/i18n';
import { fewNames } from '@/core/state/effects';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Button, TextDialog } from '@/kit';

interface CompletionProps {
  isDone: boolean;
  /** Names of the vehicles whose part isn't done, unlike that of others. */
  waiting: readonly string[];
  busy: boolean;
  /** The report says what was done. */
  onComplete: (report: string) => void;
  onReopen: () => void;
}

/** Reopens a completed task, or completes an open one after asking what was done. */
export function Completion({ isDone, waiting, busy, onComplete, onReopen }: CompletionProps) {
  const t = useT();
  const [report, setReport] = useState('');
  const [isAsking, setAsking] = useState(false);
  const look: { title: TextKey; glyph: GlyphName; accent: string } = isDone
    ? { title: 'Reopen task', glyph: 'history', accent: TONES.amber }
    : { title: 'Mark as completed', glyph: 'checkmark-circle', accent: TONES.darkGreen };
  return (
    <>
      <Button
        title={t(look.title)}
        accent={look.accent}
        icon={<Icon name={look.glyph} size={16} color={TONES.white} />}
        disabled={busy}
        onPress={() => (isDone ? onReopen() : setAsking(true))}
      />
      {isAsking && (
        <TextDialog
          title={t('Completion report')}
          text={[t('What was done? (optional)'), waiting.length && `${t('Pending')}: ${fewNames(waiting)}`]
            .filter(Boolean)
            .join('\n\n')}
          accept={t('Confirm completion')}
          initial={report}
          optional
          multiline
          busy={busy}
          onType={setReport}
          onAccept={onComplete}
          onClose={() => setAsking(false)}
        />
      )}
    </>
  );
}
