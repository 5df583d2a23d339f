import { useState } from 'react';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Button, FormField } from '@/kit';

interface CompletionProps {
  isDone: boolean;
  report: string;
  onReport: (report: string) => void;
  busy: boolean;
  onPress: () => void;
}

/** Reopens a completed task, or completes an open one: its first press asks what was done. */
export function Completion({ isDone, report, onReport, busy, onPress }: CompletionProps) {
  const t = useT();
  const [isAsked, setAsked] = useState(false);
  const button = (title: string, glyph: 'history' | 'checkmark-circle', accent: string, press: () => void) => (
    <Button
      title={t(title)}
      accent={accent}
      icon={<Icon name={glyph} size={16} color={TONES.white} />}
      disabled={busy}
      onPress={press}
    />
  );
  if (isDone) return button('Reopen task', 'history', TONES.amber, onPress);
  if (!isAsked) return button('Mark as completed', 'checkmark-circle', TONES.darkGreen, () => setAsked(true));
  return (
    <>
      <FormField
        label="Completion report"
        value={report}
        onChange={onReport}
        placeholder={t('What was done? (optional)')}
        autoCapitalize="sentences"
        autoFocus
        multiline
      />
      {button('Confirm completion', 'checkmark-circle', TONES.darkGreen, onPress)}
    </>
  );
}
