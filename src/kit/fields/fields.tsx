import { useState, type ReactNode } from 'react';
import { StyleSheet, TextInput, View, type KeyboardTypeOptions, type TextInputProps } from 'react-native';

import { titleOf, useT } from '@/core/i18n';

import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { inPhoneWriting, readNumber, understoodText, type NumberLimits } from '../values/number_text';
import { ENTRY, FieldFrame, useFieldBox, type FieldProps } from './field_frame';
import { noteEntered, useFirstFocus } from './first_focus';

interface FormFieldProps extends FieldProps {
  /** What it is called where no label stands above it; shown nowhere. */
  spoken?: string;
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
  secure?: boolean;
  keyboardType?: KeyboardTypeOptions;
  multiline?: boolean;
  /** How many of them show; default 3. */
  lines?: number;
  autoCapitalize?: TextInputProps['autoCapitalize'];
  autoComplete?: TextInputProps['autoComplete'];
  importantForAutofill?: TextInputProps['importantForAutofill'];
  submitBehavior?: TextInputProps['submitBehavior'];
  returnKeyType?: TextInputProps['returnKeyType'];
  autoFocus?: boolean;
  /** For a number that is there to be typed over: a digit beside it would make another one. */
  selectTextOnFocus?: boolean;
  maxLength?: number;
  disabled?: boolean;
  onBlur?: () => void;
  onSubmit?: () => void;
  /** At the right inside the box: a unit, or a button. */
  right?: ReactNode;
}

export function FormField({
  label,
  name,
  hint,
  note,
  error,
  required,
  spoken,
  value,
  onChange,
  secure,
  multiline,
  lines = 3,
  autoCapitalize = 'none',
  disabled,
  onBlur,
  onSubmit,
  right,
  autoFocus,
  ...input
}: FormFieldProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  const [focused, setFocused] = useState(false);
  return (
    <FieldFrame label={label} name={name} hint={hint} note={note} error={error} required={required}>
      <View
        style={[useFieldBox({ focused, error, disabled }), multiline && [styles.tall, { height: 24 + 20 * lines }]]}
      >
        <TextInput
          {...input}
          {...useFirstFocus(autoFocus)}
          accessibilityLabel={titleOf(t, { label, name }) || (spoken ?? input.placeholder)}
          value={value}
          onChangeText={onChange}
          placeholderTextColor={quiet}
          secureTextEntry={secure}
          multiline={multiline}
          autoCapitalize={autoCapitalize}
          autoCorrect={false}
          editable={!disabled}
          onFocus={() => {
            noteEntered();
            setFocused(true);
          }}
          onBlur={() => {
            setFocused(false);
            onBlur?.();
          }}
          // What a browser goes by instead of `submitBehavior`.
          blurOnSubmit={input.submitBehavior === 'submit' ? false : undefined}
          onSubmitEditing={onSubmit}
          style={[ENTRY, { color: colors.text }, multiline && [styles.lines, { height: 21 + 20 * lines }]]}
        />
        {right}
      </View>
    </FieldFrame>
  );
}

type NumberFieldProps = Omit<FormFieldProps, 'keyboardType' | 'multiline' | 'secure' | 'right'> &
  NumberLimits & {
    /** Shown after the number, such as "km". */
    unit?: string;
  };

/**
 * Holds the text as it is typed, so that "2." can become "2.5"; the form reads it with `readNumber` and the same limits
 * when it saves. As soon as the field is left it shows how the text was understood, or says why it will be refused. The
 * form's text stays the typed one: rewritten after a save, it would pass for a change.
 */
export function NumberField({ unit, min, max, whole, thousands, required, error, onBlur, ...field }: NumberFieldProps) {
  const t = useT();
  const [left, setLeft] = useState(false);
  const [isTyping, setTyping] = useState(false);
  /** What was typed last, what the form was given for it, and what stood there before. */
  const [entry, setEntry] = useState<{ before: string; typed: string; given: string }>();
  const limits = { min, max, whole, thousands, required };
  const refusal = left ? readNumber(field.value, limits).error : '';
  const isOwn = entry?.given === field.value;
  // A stored number stays as it came, though its text be one that is read otherwise.
  const isTyped = isOwn && entry.before !== field.value;
  const shown = inPhoneWriting(isTyped ? understoodText(field.value, limits) : field.value);
  return (
    <FormField
      {...field}
      value={isOwn && isTyping ? entry.typed : shown}
      keyboardType={min === undefined || min < 0 ? 'numeric' : whole ? 'number-pad' : 'decimal-pad'}
      error={(refusal && `${t(refusal)}${range(min, max)}`) || error}
      onChange={(typed) => {
        // After a save the form may hold another text than the one that was typed.
        const before = isOwn ? entry.before : field.value;
        // Who types back what stood there has changed nothing.
        const given = typed === inPhoneWriting(before) ? before : typed;
        setTyping(true);
        setEntry({ before, typed, given });
        field.onChange(given);
      }}
      onBlur={() => {
        setLeft(true);
        setTyping(false);
        onBlur?.();
      }}
      right={
        unit ? (
          <Text variant="small" tone="quiet">
            {unit}
          </Text>
        ) : undefined
      }
    />
  );
}

function range(min: number | undefined, max: number | undefined) {
  if (min === undefined && max === undefined) return '';
  if (max === undefined) return ` (≥ ${min})`;
  return min === undefined ? ` (≤ ${max})` : ` (${min} – ${max})`;
}

const styles = StyleSheet.create({
  tall: { alignItems: 'flex-start' },
  lines: { paddingVertical: 10, textAlignVertical: 'top' },
});
