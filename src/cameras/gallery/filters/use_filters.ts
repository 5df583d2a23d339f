import { useState } from 'react';

import { storedRecord, useStored } from '@/core/state/stored_record';
import { fleetNow } from '@/core/time/fleet_clock';

import { asOf, readDateFilter, type DateFilter, type EventTrait } from './rules';

const storedKeys = (key: string) =>
  storedRecord<readonly string[]>(key, {
    read: (stored) => (Array.isArray(stored) ? stored.filter((one) => typeof one === 'string') : undefined),
    missing: [],
  });

const STORED = {
  category: storedKeys('camera_files_category_filter'),
  severity: storedKeys('camera_files_severity_filter'),
  date: storedRecord<DateFilter | null>('camera_files_date_filter', { read: readDateFilter, missing: null }),
};

/** What the gallery is narrowed by. The device remembers it, whoever signs in. */
export function useFilters() {
  const [category, , hasCategory] = useStored(STORED.category);
  const [severity, , hasSeverity] = useStored(STORED.severity);
  const [date, changeDate, hasDate] = useStored(STORED.date);
  const [now, setNow] = useState(fleetNow);
  return {
    filters: { category, severity, date: asOf(date, now) },
    /** The device has answered: until then a list would show files that are about to be hidden. */
    ready: hasCategory && hasSeverity && hasDate,
    setDate(filter: DateFilter | null) {
      setNow(fleetNow());
      void changeDate(() => filter);
    },
    /** Lets "Today" pass midnight on a screen that has stayed open. */
    renew: () => setNow(fleetNow()),
  };
}

export function keepEvents(trait: EventTrait, key: string, wanted: boolean) {
  void STORED[trait].change((keys) => [...keys.filter((other) => other !== key), ...(wanted ? [key] : [])]);
}

export function resetEvents() {
  void STORED.category.change(() => []);
  void STORED.severity.change(() => []);
}
