import type { Translate } from '@/core/i18n';
import { text, type Row } from '@/core/server/read';
import type { Form } from '@/core/state/forms';

import { numberValue, onWire, type DeviceConfig } from '../api/trackers/device_config';
import { figureField, type Figure } from './figures';
import { labelIn, type Options } from './options';
import { withEffects } from './rules';

/** The record as the steps see it: each control is given its field's value and its change by the field's name. */
export type Setup = ReturnType<typeof setupOf>;

const isOn = (value: unknown) => numberValue(value, 0) === 1;

const isSame = (one: unknown, other: unknown) => String(onWire(one) ?? '') === String(onWire(other) ?? '');

/** `sent`: the record went to the server since it was read, whatever came of it. */
export function setupOf({ values, was, set: setField }: Form<DeviceConfig>, t: Translate, sent: boolean) {
  const record: Row = values;
  // A field without a value isn't sent: the server would keep what it was sent before.
  const canReturn = (name: string) => !sent || onWire(was[name]) !== undefined;
  const set = (patch: Row) => {
    for (const [name, value] of Object.entries(withEffects(patch))) {
      // Changed back, a field is sent as it came, be that as null or as a text of a number.
      setField(name, canReturn(name) && isSame(value, was[name]) ? was[name] : value);
    }
  };
  const typed = (name: string) => ({
    value: text(record[name]),
    onChange: (value: string) => set({ [name]: value }),
  });
  return {
    record,
    set,
    text: typed,
    figure: (name: Figure) => ({ ...figureField(name), ...typed(name) }),
    flag: (name: string) => ({
      value: isOn(record[name]),
      // Off may be a 0, nothing, or a value that says more.
      onChange: (on: boolean) => set({ [name]: canReturn(name) && on === isOn(was[name]) ? was[name] : Number(on) }),
    }),
    /** `missing` stands for a field that the record lacks. */
    choice: (name: string, options: Options, missing?: number) => {
      const value = record[name] === undefined ? missing : record[name];
      return {
        options,
        value: numberValue(value, NaN),
        // Of a value that the options lack.
        placeholder: t(labelIn(options, value)),
        onChange: (chosen: number) => set({ [name]: chosen }),
        searchable: false,
      };
    },
  };
}
