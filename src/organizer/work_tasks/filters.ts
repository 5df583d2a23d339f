/*
 * Turns the chosen filters, together with the projects, members and clients loaded so far, into
 * what a filter bar draws: a button label and a list of options per filter. A choice is a record
 * of five numbers in which ANY means no restriction, so the same record can be counted, compared
 * and sent with a request. Nothing is kept between calls; the caller calls again when a list
 * arrives or a choice changes.
 */
import type { TextKey, Translate } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import type { PickerOption } from '@/kit';

import type { OrganizerProject } from '../api/projects';
import { ANY, type OrganizerClientTasks, type OrganizerMember } from '../api/work_tasks';
import { TASK_PRIORITIES, TASK_STATUSES } from '../shared/work_looks';

/**
 * Both the type and the count come from this list. A name added here makes TypeScript ask for a
 * value in NO_FILTERS, but not for an entry in filterChoices, which has to be added by hand.
 */
const NAMES = ['status', 'priority', 'projectId', 'assignee', 'clientId'] as const;
export type FilterName = (typeof NAMES)[number];
export type TaskFilters = Readonly<Record<FilterName, number>>;

export const NO_FILTERS: TaskFilters = { status: ANY, priority: ANY, projectId: ANY, assignee: ANY, clientId: ANY };

/**
 * Zero counts as a filter, as it stands for "No project": { projectId: 0 } with ANY elsewhere
 * gives 1.
 */
export const countFilters = (filters: TaskFilters) => NAMES.filter((name) => filters[name] !== ANY).length;

interface Offered {
  projects?: readonly OrganizerProject[];
  members?: readonly OrganizerMember[];
  clients?: readonly OrganizerClientTasks[];
}

export interface FilterChoice {
  name: FilterName;
  glyph: Glyph;
  /** Of the button: what is chosen now. */
  label: string;
  options: PickerOption<number>[];
  searchable: boolean;
}

/** What each filter's button says and what it offers. `offered` may still be on its way. */
export function filterChoices(t: Translate, filters: TaskFilters, offered: Offered): FilterChoice[] {
  // A list that has not arrived counts as empty, so its filter still offers the fixed entries.
  const { projects = [], members = [], clients = [] } = offered;
  // `label` holds a key that is still to be translated, while the entries made from loaded data
  // carry `name`, which is shown as it is.
  const named = (entries: readonly { id: number; label: TextKey }[]) =>
    entries.map(({ id, label }) => ({ value: id, label }));
  const any = (label: TextKey) => ({ value: ANY, label });
  const project = projects.find(({ id }) => id === filters.projectId);
  const client = clients.find(({ client_id }) => client_id === filters.clientId);
  const member = members.find(({ id }) => id === filters.assignee);

  const statuses = [any('All statuses'), ...named(TASK_STATUSES)];
  const priorities = [any('All priorities'), ...named(TASK_PRIORITIES)];
  // The ANY entry is in the searched list too, so an unset status reads "All statuses" without a
  // case of its own. A number that the list lacks ends as a dash.
  const labelIn = (options: readonly { value: number; label: TextKey }[], value: number) =>
    t(options.find((option) => option.value === value)?.label) || '—';
  // The label is worked out before the call, also when it goes unused, so it must cope with a
  // missing entry: assignee 7 without a loaded member gives "#7".
  const unless = (filter: FilterName, all: TextKey, label: string) => (filters[filter] === ANY ? t(all) : label);

  return [
    // First, as the list also opens from a project, whose name must then be in sight.
    {
      name: 'projectId',
      glyph: 'list',
      searchable: true,
      label: unless('projectId', 'All projects', project?.name || t('No project')),
      options: [
        any('All projects'),
        { value: 0, label: 'No project' },
        ...projects.map(({ id, name, total }) => ({ value: id, name: `${name} (${total})` })),
      ],
    },
    {
      name: 'status',
      glyph: 'filter1',
      searchable: false,
      label: labelIn(statuses, filters.status),
      options: statuses,
    },
    {
      name: 'priority',
      glyph: 'warning',
      searchable: false,
      label: labelIn(priorities, filters.priority),
      options: priorities,
    },
    {
      name: 'assignee',
      glyph: 'user1',
      searchable: true,
      label: unless('assignee', 'Everyone', member?.fullname || `#${filters.assignee}`),
      options: [any('Everyone'), ...members.map(({ id, fullname }) => ({ value: id, name: fullname || `#${id}` }))],
    },
    {
      name: 'clientId',
      glyph: 'affiliateallianceaudiencebusinessbusinessmanc',
      searchable: true,
      label: unless('clientId', 'All clients', client?.client_name || t('No client')),
      options: [
        any('All clients'),
        ...clients.map(({ client_id, client_name, encours, total }) => ({
          value: client_id,
          name: `${client_name || t('No client')} (${encours}/${total})`,
        })),
      ],
    },
  ];
}
