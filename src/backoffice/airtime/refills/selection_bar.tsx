import { useT } from '@/core/i18n';
import { useOpenForm } from '@/core/state/fresh';
import { IconButton, SaveBar, UI_GLYPHS, useTones } from '@/kit';

interface SelectionBarProps {
  count: number;
  busy: boolean;
  onClear: () => void;
  onRemove: () => void;
  onRecord: () => void;
}

/** What can be done with the selected refills. */
export function SelectionBar({ count, busy, onClear, onRemove, onRecord }: SelectionBarProps) {
  const t = useT();
  const { error } = useTones();
  // What a colleague records meanwhile would pass for what was ticked, and be recorded over.
  useOpenForm();
  return (
    <SaveBar
      title={`${t('Record result')} (${count})`}
      glyph={UI_GLYPHS.check}
      disabled={busy}
      onPress={onRecord}
      after={<IconButton glyph={UI_GLYPHS.del} label="Remove" color={error} disabled={busy} onPress={onRemove} />}
    >
      <IconButton glyph={UI_GLYPHS.close} size={14} label="Clear¦untick all" onPress={onClear} />
    </SaveBar>
  );
}
