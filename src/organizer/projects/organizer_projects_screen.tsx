/*
 * Lists the projects with their task counts and leads from each to its tasks, its editor or its
 * archiving. useRecords holds the loaded list, the record being edited and the question before
 * removal; the cards and the add button only call into it. The editor is mounted while editing is
 * set, both for a new project and for an existing one.
 */
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useReloadOnFocus } from '@/core/state/poll';
import { Empty, ListPage, nameOf, useRecords } from '@/kit';
import { DELETE, EDIT } from '@/kit/lists/swipe_row';
import { SwipeCard } from '@/kit/records/swipe_card';

import { deleteProject, listProjects } from '../api/projects';
import { ORG_ACCENT } from '../kit';
import { ProjectEditor } from './project_editor';

/** What the work tasks are gathered in. */
export function OrganizerProjectsScreen({ navigation }: ScreenProps<'OrganizerProjects'>) {
  const t = useT();
  const { loaded, editing, add, presses, askToDelete } = useRecords({
    title: t('Projects'),
    question: t('Archive'),
    accept: t('Archive'),
    list: listProjects,
    remove: deleteProject,
    called: nameOf,
    // The name comes first, so the question for "Port" begins "Port — " and shows which project is
    // meant.
    asks: (name) => `${name} — ${t('Archive this project? Its tasks are kept.')}`,
  });
  // Tasks are changed on other screens, so the counts are read again when the user comes back
  // here.
  useReloadOnFocus(loaded);
  // Before the first answer there is no data, and both figures stand at 0. With totals of 3 and 4
  // the second figure is 7.
  const projects = loaded.data ?? [];

  return (
    <ListPage
      title={t('Projects')}
      figures={[
        { label: 'Projects', value: projects.length, color: ORG_ACCENT },
        { label: 'Tasks', value: projects.reduce((sum, { total }) => sum + total, 0) },
      ]}
      of={loaded}
      renderCard={(project) => (
        <SwipeCard
          title={nameOf(project)}
          sign={{ glyph: 'list', color: project.color }}
          pill={{ title: String(project.total), color: ORG_ACCENT }}
          onPress={() => navigation.navigate('OrganizerTasks', { projectId: project.id })}
          actions={[
            { ...EDIT, onPress: presses(project).onPress },
            { ...DELETE, label: 'Archive', onPress: () => askToDelete(project) },
          ]}
        />
      )}
      empty={
        <Empty
          glyph="list"
          title={t('No project¦the list is empty')}
          subtitle={t('Group your tasks by project to find them faster.')}
        />
      }
      onAdd={add}
    >
      {editing && <ProjectEditor editing={editing} />}
    </ListPage>
  );
}
