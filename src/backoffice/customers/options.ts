import type { PickerOption } from '@/kit';

/** What a field offers. The value that it holds is always among it: its list may still be on its way, or lack it. */
export const optionsWith = <Value>(options: readonly PickerOption<Value>[], held: Value, label: string) =>
  options.some(({ value }) => value === held) ? options : [...options, { value: held, label }];
