import type { PickerOption } from '@/kit';

interface Named {
  id: number;
  name?: string;
}

/**
 * What a field offers whose records are read beside the form. What it was opened with is always among it: that record may
 * still be on its way, or be archived. 0 is no record.
 */
export function namedOptions(records: readonly Named[], opened: Named): PickerOption<number>[] {
  const isListed = records.some(({ id }) => id === opened.id);
  return (isListed ? records : [opened, ...records])
    .filter(({ id }) => id)
    .map(({ id, name }) => ({ value: id, name: name || `#${id}` }));
}
