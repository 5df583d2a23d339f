import type { Translate } from '@/core/i18n';
import type { SessionUser } from '@/core/session/session_context';
import { finder, fold } from '@/core/text/finder';
import type { Glyph } from '@/core/theme/icon';
import { CATALOG_PLUGIN_BY_ROUTE, MENU_CATALOG } from '@/kit/menu/catalog';
import type { FavoriteEntry } from '@/kit/menu/favourites';

import { labelFor, type MoreSection } from './more_rows';

export interface MoreSearchEntry {
  key: string;
  glyph: Glyph;
  color: string;
  /** In the user's language. */
  label: string;
  /** What is searched: the label and its translation. */
  hay: string;
  route: string;
  params?: object;
}

interface Searched {
  favorites: readonly FavoriteEntry[];
  sections: readonly MoreSection[];
  /** The account's plug-ins; undefined until a menu was read, and then nothing is left out. */
  plugins?: ReadonlySet<string>;
  user: SessionUser | null;
  t: Translate;
}

type Candidate = Omit<MoreSearchEntry, 'hay'>;

/** Everything that the search can find, each label once: the user's favourites, then the menu, then the other screens. */
export function buildSearchIndex({ favorites, sections, plugins, user, t }: Searched): MoreSearchEntry[] {
  const has = (plugin: string | undefined) => !plugin || !plugins || plugins.has(plugin);
  const candidates: Candidate[] = [
    ...favorites
      .filter(({ route }) => has(CATALOG_PLUGIN_BY_ROUTE.get(route)))
      .map(({ key, route, params, label, glyph, color }) => ({
        key: `f_${key}`,
        route,
        params,
        label,
        glyph,
        color,
      })),
    ...sections.flatMap(({ items }, section) =>
      items.flatMap(({ screen, label, glyph, color }, row) =>
        screen ? [{ key: `m_${section}_${row}`, route: screen, label, glyph, color }] : [],
      ),
    ),
    ...MENU_CATALOG.flatMap(({ plugin, isFor, route, label, glyph, color }, position) =>
      has(plugin) && (!isFor || isFor(user)) ? [{ key: `c_${position}`, route, label, glyph, color }] : [],
    ),
  ];

  const taken = new Set<string>();
  return candidates.flatMap((candidate) => {
    const label = labelFor(candidate.label, t);
    const plain = fold(label);
    if (!candidate.label || taken.has(plain)) return [];
    taken.add(plain);
    return [{ ...candidate, label, hay: `${candidate.label} ${label}` }];
  });
}

export function searchMenu(index: readonly MoreSearchEntry[], search: string): MoreSearchEntry[] {
  const isFound = finder(search);
  return index.filter(({ hay }) => isFound(hay));
}
