import { useT, type TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import { PickerButton, Pill, Pills, useTones } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

interface ChosenFieldProps {
  label: TextKey;
  glyph: GlyphName;
  /** Of the button, which opens what there is to choose from; shown as given. */
  text: string;
  /** What is chosen. */
  names: readonly string[];
  error?: string;
  disabled?: boolean;
  onPress: () => void;
}

/** Further ones are only counted: a task can be about the whole fleet. */
const MOST_NAMES = 12;

/** A form's choice of several, named below the button that changes it. */
export function ChosenField({ label, glyph, text, names, error, disabled, onPress }: ChosenFieldProps) {
  const t = useT();
  const { tint } = useTones();
  const more = names.length - MOST_NAMES;
  return (
    <FieldFrame label={label} error={error}>
      <PickerButton name={t(label)} title={text} glyph={glyph} disabled={disabled} onPress={onPress} />
      {names.length ? (
        <Pills>
          {names.slice(0, MOST_NAMES).map((name, at) => (
            <Pill key={at} title={name} color={tint} />
          ))}
          {more > 0 && <Pill title={`+${more}`} color={tint} />}
        </Pills>
      ) : null}
    </FieldFrame>
  );
}
