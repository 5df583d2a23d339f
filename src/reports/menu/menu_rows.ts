import type { TextKey } from '@/core/i18n';
import { finder } from '@/core/text/finder';

import { getReportById, REPORT_CATALOG, REPORT_CATEGORIES, type ReportDefinition } from '../catalog/catalog';
import type { ReportFavorite } from '../kept/favorites';

export interface Marked {
  starred: readonly string[];
  favorites: readonly ReportFavorite[];
}

interface Entry {
  report: ReportDefinition;
  favorite?: ReportFavorite;
}

export type MenuRow = { key: string } & ({ title: TextKey } | Entry);

/** The menu's sections, one after the other, each under its title. */
export function menuRows(search: string, { starred, favorites }: Marked, t: (text: string) => string): MenuRow[] {
  const isFound = finder(search);
  const found = (reports: readonly (ReportDefinition | undefined)[]) =>
    reports.flatMap((report) => (report && isFound(t(report.labelKey), report.id) ? [{ report }] : []));
  const saved = favorites.flatMap((favorite) => {
    const report = getReportById(favorite.reportId);
    return report && !search.trim() ? [{ report, favorite }] : [];
  });

  return [
    ...section('My favorite reports', saved),
    ...section('Starred', found(starred.map(getReportById))),
    ...REPORT_CATEGORIES.flatMap((name) =>
      section(name, found(REPORT_CATALOG.filter(({ category }) => category === name))),
    ),
  ];
}

function section(title: TextKey, entries: readonly Entry[]): MenuRow[] {
  const rows = entries.map((entry) => ({ ...entry, key: `${title}/${(entry.favorite ?? entry.report).id}` }));
  return rows.length ? [{ key: title, title }, ...rows] : [];
}
