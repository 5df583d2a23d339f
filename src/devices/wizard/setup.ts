import type { Translate } from '@/core/i18n';
import { text, type Row } from '@/core/server/read';
import type { Form } from '@/core/state/forms';

import { numberValue, onWire, type DeviceConfig } from '../api/trackers/device_config';
import { labelIn, type Options } from './options';
import { withEffects } from './rules';

/** The record as the steps see it: each control is given its field's value and its change by the field's name. */
export type Setup = ReturnType<typeof setupOf>;

const isSame = (one: unknown, other: unknown) => String(onWire(one) ?? '') === String(onWire(other) ?? '');

export function setupOf({ values, was, set: setField }: Form<DeviceConfig>, t: Translate) {
  const record: Row = values;
  const set = (patch: Row) => {
    for (const [name, value] of Object.entries(withEffects(patch))) {
      // Changed back, a field is sent as it came, be that as null or as a text of a number.
      setField(name, isSame(value, was[name]) ? was[name] : value);
    }
  };
  return {
    record,
    set,
    text: (name: string) => ({
      value: text(record[name]),
      onChange: (typed: string) => set({ [name]: typed }),
    }),
    flag: (name: string) => ({
      value: numberValue(record[name], 0) === 1,
      onChange: (on: boolean) => set({ [name]: on ? 1 : 0 }),
    }),
    /** `missing` stands for a field that the record lacks. */
    choice: (name: string, options: Options, missing?: number) => {
      const value = record[name] === undefined ? missing : record[name];
      return {
        options: options.map((option) => ({ value: option.value, label: t(option.label) })),
        value: numberValue(value, NaN),
        // Of a value that the options lack.
        placeholder: t(labelIn(options, value)),
        onChange: (chosen: number) => set({ [name]: chosen }),
        searchable: false,
      };
    },
  };
}
