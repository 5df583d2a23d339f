import { useT } from '@/core/i18n';
import { FormField, FormSwitch } from '@/kit';

import { decodeBoolean, encodeBoolean } from './value_rules';

interface ValueFieldProps {
  type: string;
  /** What the entry held when its form was opened. */
  opened: string;
  value: string;
  onChange: (value: string) => void;
}

/** The value of a setting, asked for in the way of its type. */
export function ValueField({ type, opened, value, onChange }: ValueFieldProps) {
  const t = useT();
  if (type === 'boolean') {
    return (
      <FormSwitch
        label="Value"
        value={decodeBoolean(value)}
        onChange={(isOn) => onChange(encodeBoolean(isOn, opened))}
        note={`${t('Stored as')} "${value}"`}
      />
    );
  }
  const isNumber = type === 'integer' || type === 'number';
  return (
    <FormField
      label="Value"
      value={value}
      onChange={onChange}
      keyboardType={isNumber ? 'numeric' : type === 'url' ? 'url' : 'default'}
      // A field of one line would lose the line breaks of a text that has some.
      multiline={type === 'json' || opened.includes('\n')}
      lines={6}
    />
  );
}
