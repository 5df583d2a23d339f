/** What the forms of messaging choose from. */
import { nameOf } from '@/kit';

import { listMailingLists } from '../../api/mailing_lists';
import type { MultiOption } from '../../shared/multi_picker';

export const listOptions = async (): Promise<MultiOption<number>[]> =>
  (await listMailingLists(false)).map((list) => ({ value: list.id, name: nameOf(list) }));

/** An id that no option has shows as "#12", an alarm's code as it is. */
export function labelsOf<Value extends string | number>(
  values: readonly Value[],
  options: readonly MultiOption<Value>[],
) {
  const names = new Map(options.map(({ value, name }) => [value, name]));
  return values.map((value) => names.get(value) || (typeof value === 'string' ? value : `#${value}`));
}
