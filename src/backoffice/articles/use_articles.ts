import { usePages } from '@/core/state/pages';

import { listArticles } from '../api/articles';

/** The articles of a category, or of all; null while none is chosen. */
export const useArticles = (category: number | undefined | null, query: string) =>
  usePages(
    category === null ? null : [category, query],
    ({ start, limit }) => listArticles({ category: category ?? undefined, query, start, limit }),
    { size: 300, keyOf: ({ id }) => id },
  );
