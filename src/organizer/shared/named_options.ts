import type { Loaded } from '@/core/state/load';
import type { PickerOption } from '@/kit';

interface Named {
  id: number;
  name: string;
}

/**
 * What a field offers whose records are read beside the form. What is chosen is always among it: its record may still be
 * on its way, or be archived. 0 is no record.
 */
export function namedOptions(
  records: readonly Named[] | undefined,
  chosen: { id: number; name?: string },
): PickerOption<number>[] {
  const options = (records ?? []).filter(({ id }) => id).map(optionOf);
  if (!chosen.id || options.some(({ value }) => value === chosen.id)) return options;
  return [optionOf({ id: chosen.id, name: chosen.name ?? '' }), ...options];
}

const optionOf = ({ id, name }: Named) => ({ value: id, label: name || `#${id}` });

/** For such a field: records that could not be read are asked for again when they are wanted. */
export const readAgain = ({ failed, reloadQuietly }: Loaded<unknown>) => ({ onOpen: failed && reloadQuietly });
