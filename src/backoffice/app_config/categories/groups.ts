import { compareNames } from '@/kit/values/order';

import type { ConfigEntry } from '../../api/app_config';

interface CategoryGroup {
  category: string;
  entries: number;
  locked: number;
}

/** Categories that differ in their capitals are two. */
export function groupByCategory(entries: readonly ConfigEntry[]): CategoryGroup[] {
  const groups = new Map<string, CategoryGroup>();
  for (const { category, editable } of entries) {
    const group = groups.get(category) ?? { category, entries: 0, locked: 0 };
    groups.set(category, { category, entries: group.entries + 1, locked: group.locked + Number(!editable) });
  }
  return [...groups.values()].sort((a, b) => compareNames(a.category, b.category));
}
