import type { ReportDefinition } from '../catalog/catalog';

const SOURCES = {
  V: { letter: 'V', entry: 'vs', kind: 'vehicles', title: 'Vehicles' },
  D: { letter: 'D', entry: 'ds', kind: 'drivers', title: 'Drivers¦in a menu' },
  T: { letter: 'T', entry: 'ts', kind: 'trailers', title: 'Trailers' },
} as const;

export type Source = (typeof SOURCES)[keyof typeof SOURCES];

/** What a report's selection is made from. One on the whole account has neither a selection nor a period. */
export const sourceOf = ({ datasource }: ReportDefinition): Source | undefined =>
  datasource === 'P' ? undefined : SOURCES[datasource];
