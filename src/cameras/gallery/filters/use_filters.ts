import { useState } from 'react';

import { storedPerAccount, useStored } from '@/core/state/stored_record';
import { fleetNow } from '@/core/time/fleet_clock';

import { asOf, readDateFilter, type DateFilter, type EventTrait } from './rules';

const keyFor =
  (name: string) =>
  ({ accid, subid }: { accid: number; subid: number }) =>
    `${name}_${subid}_${accid}`;

const storedKeys = (name: string) =>
  storedPerAccount<readonly string[]>(keyFor(name), {
    read: (stored) => (Array.isArray(stored) ? stored.filter((one) => typeof one === 'string') : undefined),
    missing: [],
  });

const STORED = {
  category: storedKeys('camera_files_category_filter'),
  severity: storedKeys('camera_files_severity_filter'),
  date: storedPerAccount<DateFilter | null>(keyFor('camera_files_date_filter'), {
    read: readDateFilter,
    missing: null,
  }),
};

/** What the gallery is narrowed by. The device remembers it for each user: nobody misses files for another's choice. */
export function useFilters() {
  const [category, changeCategory, hasCategory] = useStored(STORED.category);
  const [severity, changeSeverity, hasSeverity] = useStored(STORED.severity);
  const [date, changeDate, hasDate] = useStored(STORED.date);
  const [now, setNow] = useState(fleetNow);
  const change = { category: changeCategory, severity: changeSeverity };
  return {
    filters: { category, severity, date: asOf(date, now) },
    /** The device has answered: until then a list would show files that are about to be hidden. */
    ready: hasCategory && hasSeverity && hasDate,
    setDate(filter: DateFilter | null) {
      setNow(fleetNow());
      void changeDate(() => filter);
    },
    keepEvents(trait: EventTrait, key: string, wanted: boolean) {
      void change[trait]((keys) => [...keys.filter((other) => other !== key), ...(wanted ? [key] : [])]);
    },
    resetEvents() {
      void changeCategory(() => []);
      void changeSeverity(() => []);
    },
    /** Lets "Today" pass midnight on a screen that has stayed open. */
    renew: () => setNow(fleetNow()),
  };
}
