/*
 * Shows the tasks as a searchable list of cards, with figures above it and a bar of filters. The
 * filters and the search text form the key of the paged list, so changing either one asks for
 * other rows; the same filters and three loaded lists go through filterChoices to label the bar.
 * The figures come from the server's statistics while nothing narrows the list, and from the
 * loaded rows otherwise.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { useSearch } from '@/core/state/search';
import { countOf, Empty, fmtAmount, IconButton, ListPage, TONES } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import { listProjects } from '../api/projects';
import { ANY, getTaskStats, listMembers, listTasks, listTasksByClient } from '../api/work_tasks';
import { ORG_ACCENT } from '../kit';
import { dueOf, isClosed, isDueToday } from '../shared/work_looks';
import { FilterBar } from './filter_bar';
import { countFilters, filterChoices, NO_FILTERS, type TaskFilters } from './filters';
import { TaskCard } from './task_card';

const PAGE_SIZE = 300;

const FAVOURITE = screenFav('OrganizerTasks', { label: 'Tasks', glyph: 'ticket', color: ORG_ACCENT });

/** The back office's jobs, the most pressing ones first. */
export function OrganizerTasksScreen({ route, navigation }: ScreenProps<'OrganizerTasks'>) {
  const t = useT();
  // The route gives the first value only: a later change of its parameter does not touch filters
  // already in use. `??` keeps a project of 0, which means "No project", where `||` would turn it
  // into ANY.
  const [filters, setFilters] = useState<TaskFilters>({ ...NO_FILTERS, projectId: route.params?.projectId ?? ANY });
  const { wanted: query, field: search } = useSearch();
  // Whatever changes the answer of listTasks has to be in here. Opened for project 2, the key
  // starts with -1, -1, 2, -1, -1, in the order of NO_FILTERS, and ends with the query.
  const key = [...Object.values(filters), query];
  const tasks = usePages(key, ({ start, limit }) => listTasks({ ...filters, query, start, limit }), {
    size: PAGE_SIZE,
    keyOf: ({ id }) => id,
    whole: true,
  });
  const stats = useLoad('stats', getTaskStats);
  // Tasks can change on the screens that open from here, and the figures with them.
  useReloadOnFocus(tasks);
  useReloadOnFocus(stats);
  const projects = useLoad('projects', listProjects);
  const members = useLoad('members', listMembers);
  const clients = useLoad('clients', listTasksByClient);
  // They are made and renamed on a screen that opens from here.
  useReloadOnFocus(projects);
  const choices = filterChoices(t, filters, { projects: projects.data, members: members.data, clients: clients.data });

  // Runs when a filter is opened. Lists that arrived, or are still on their way, are left alone.
  const readMissing = () => {
    for (const { failed, reloadQuietly } of [projects, members, clients]) if (failed) reloadQuietly();
  };

  const active = countFilters(filters);
  // Empty until the first answer, so that what is counted from it starts at 0.
  const rows = tasks.data ?? [];
  // The server counts all tasks, and these may be one colleague's.
  const all = active || query ? undefined : stats.data;
  // `??` lets a 0 from the server stand; the rows are counted only when its figure is missing.
  const dueToday = all?.dueToday ?? rows.filter(isDueToday).length;
  // A task for which dueOf gives nothing is not counted as late.
  const overdue = all?.overdue ?? rows.filter((task) => dueOf(task, t)?.isOverdue).length;
  // The tasks need no reload here, as the new filters change their key.
  const narrow = (next: TaskFilters) => {
    setFilters(next);
    // They don't depend on the filters, but would be older than the rows below them.
    stats.reloadQuietly();
  };
  // Takes the place of the list's own reload, so it must come after the spread in `of`; otherwise
  // the figures would stay behind when the list is reloaded.
  const reload = () => {
    tasks.reload();
    stats.reloadQuietly();
  };

  // A new task starts in the project being filtered by: 2 stays 2, while ANY, being -1, is raised
  // to 0 for no project.
  return (
    <ListPage
      title={t('Tasks')}
      subtitle={active ? `${active} ${t(active === 1 ? 'active filter' : 'active filters')}` : undefined}
      favourite={FAVOURITE}
      actions={<IconButton glyph="list" label="Projects" onPress={() => navigation.navigate('OrganizerProjects')} />}
      figures={[
        { label: 'Tasks', value: countOf(tasks), apart: true },
        { label: 'Open', value: fmtAmount(rows.filter(({ status }) => !isClosed(status)).length), color: TONES.blue },
        { label: 'Due today', value: dueToday, color: TONES.amber, apart: Boolean(all) },
        { label: 'Overdue', value: overdue, color: TONES.red, apart: Boolean(all) },
      ]}
      of={{ ...tasks, reload }}
      filter={{ chips: <FilterBar choices={choices} filters={filters} onChange={narrow} onOpen={readMissing} /> }}
      placeholder={t('Search a task, a tag...')}
      search={search}
      renderCard={(task) => (
        <TaskCard
          task={task}
          onPress={() => navigation.navigate('OrganizerTaskDetail', { id: task.id, title: task.title })}
        />
      )}
      empty={
        <Empty
          glyph="ticket"
          title={t('No task')}
          subtitle={t(active || query ? 'No task matches these filters.' : 'Create a first task to get started.')}
        />
      }
      onAdd={() => navigation.navigate('OrganizerTaskEdit', { projectId: Math.max(0, filters.projectId) })}
    />
  );
}
