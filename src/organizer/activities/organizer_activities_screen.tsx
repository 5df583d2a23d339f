/*
 * Lists the activities page by page, narrowed by employee, unread state, search text and filters.
 * All four are held here and go into the key of the paged list, while the chips, the switch and
 * the filter sheet only report changes. Employees and access rights load on their own; the rights
 * decide whether the filter button and the bonus row appear. A card leads to the thread of its
 * activity, and the add action to the editor.
 */
import { useState } from 'react';

import { fill, useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { useSearch } from '@/core/state/search';
import { Icon } from '@/core/theme/icon';
import { Chip, Empty, ListRow, LoadedList, Screen, SearchField, TONES, useTones } from '@/kit';

import { FALLBACK_ACCESS, getAccess } from '../api/access';
import { listFeedback } from '../api/activities';
import { EVERYBODY, listEmployees } from '../api/employees';
import { countActiveFilters, EMPTY_FILTERS } from '../api/filters';
import { ActiveFilters } from './active_filters';
import { ActivityCard } from './activity_card';
import { EmployeeChips } from './employee_chips';
import { FilterButton } from './filter_button';

const PAGE_SIZE = 50;

/** What was done for the customers, as far as the user may see it. */
export function OrganizerActivitiesScreen({ route, navigation }: ScreenProps<'OrganizerActivities'>) {
  const t = useT();
  const [employeeId, setEmployee] = useState(EVERYBODY);
  // The route gives only the first value; afterwards the switch decides.
  const [onlyNew, setOnlyNew] = useState(route.params?.onlyNew ?? false);
  const [filters, setFilters] = useState(EMPTY_FILTERS);
  const { wanted: query, field: search } = useSearch();
  // What the request uses must be in the key too, or changing it would leave the old rows in
  // place. The filters go in as text, so an equal set in a new object is the same key.
  const activities = usePages(
    [employeeId, onlyNew, query, JSON.stringify(filters)],
    ({ start, limit }) => listFeedback({ employeeId, onlyNew, query, filters, start, limit }),
    { size: PAGE_SIZE, keyOf: ({ id }) => id },
  );
  const employees = useLoad('employees', () => listEmployees());
  const access = useLoad('access', getAccess);
  // All three are read again when the user returns to the screen, since activities, unread counts
  // or rights may have changed meanwhile.
  useReloadOnFocus(activities);
  useReloadOnFocus(employees);
  useReloadOnFocus(access);

  // Stands in while the access has no data yet, so the screen can be drawn without waiting for it.
  const rights = access.data ?? FALLBACK_ACCESS;
  const employeeName = employees.data?.find(({ id }) => id === employeeId)?.fullname ?? '';
  // The first reason that applies wins: with both a filter and the unread switch on, the text
  // speaks of the filters. The invitation to create a first feedback appears only when nothing
  // narrows the list.
  const whyEmpty = () => {
    if (countActiveFilters(filters)) return 'No activity matches these filters.';
    if (onlyNew) return 'No unread observations for this filter.';
    const isNarrowed = employeeId !== EVERYBODY || query;
    return isNarrowed ? 'No activity matches these filters.' : 'Create the first feedback for a customer.';
  };
  // Also replaces the list's own reload below, so either way refreshes the counts and rights too.
  // The refresh sign follows the activities alone.
  const reload = () => {
    activities.reload();
    employees.reloadQuietly();
    access.reloadQuietly();
  };

  return (
    <Screen
      title={t('Activities')}
      align="start"
      actions={
        <>
          <NewSwitch value={onlyNew} onChange={setOnlyNew} />
          {rights.supported && <FilterButton filters={filters} access={rights} onChange={setFilters} />}
        </>
      }
      onRefresh={reload}
      refreshing={activities.loading}
      scroll={false}
    >
      <SearchField {...search} placeholder={t('Search customer, vehicle, reason…')} />
      <ActiveFilters filters={filters} onChange={setFilters} />
      <EmployeeChips employees={employees.data ?? []} value={employeeId} onChange={setEmployee} />
      <LoadedList
        of={{ ...activities, reload }}
        cards
        keyOf={({ id }) => id}
        header={
          rights.isAdmin && employeeId > 0 ? (
            <ListRow
              glyph="star1"
              glyphColor={TONES.darkGreen}
              title={fill(t('Monthly bonus of {0}'), employeeName)}
              onPress={() => navigation.navigate('PerformanceBonus', { mode: 'self', employeeId, employeeName })}
            />
          ) : undefined
        }
        renderItem={(activity) => (
          <ActivityCard
            activity={activity}
            onPress={() => navigation.navigate('OrganizerFlow', { feedbackId: activity.id, title: activity.client })}
          />
        )}
        empty={
          <Empty
            glyph="alarmavailablebusinessclockhelpinternetmanag"
            title={t('No activity yet')}
            subtitle={t(whyEmpty())}
          />
        }
        withReason
        onAdd={() => navigation.navigate('OrganizerFeedbackEdit')}
      />
    </Screen>
  );
}

/** Only what holds something unread. */
function NewSwitch({ value, onChange }: { value: boolean; onChange: (value: boolean) => void }) {
  // Keeps no state: a press reports the opposite of the value it was given.
  const t = useT();
  const { tint, quiet } = useTones();
  return (
    <Chip
      role="switch"
      variant="soft"
      title={t('New')}
      sign={<Icon glyph="bubbles" size={13} color={value ? tint : quiet} />}
      chosen={value}
      onPress={() => onChange(!value)}
    />
  );
}
