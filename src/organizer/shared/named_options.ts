import type { PickerOption } from '@/kit';

import { tellApart } from './employee_name';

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
  const offered = (isListed ? records : [opened, ...records]).filter(({ id }) => id);
  const people = tellApart(offered.map(({ id, name }) => ({ id, fullname: name || `#${id}` })));
  return people.map(({ id, fullname }) => ({ value: id, name: fullname }));
}
