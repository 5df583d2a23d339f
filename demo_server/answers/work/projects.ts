/*
 * Lists, saves and deletes the projects that tasks are grouped under, working on the account's
 * record from `workOf`. A task refers to its project by id alone, with 0 for none, so the list
 * counts top-level tasks by that id and deletion has to clear it.
 */
import { refused, type Answers } from '../../context';
import { DONE, managing } from '../messaging/records';
import { topTasks } from './rows';
import { workOf } from './seed';
import { doerOf } from './tasks';

export const projectAnswers: Answers = {
  'plug/WorkTasks/projects_list': (context) => ({
    rows: workOf(context.fleet).projects.map((project) => ({
      ...project,
      total: topTasks(context).filter((task) => task.project === project.id).length,
    })),
  }),
  'plug/WorkTasks/project_save': managing((context) => {
    const { params, fleet, world } = context;
    const { projects } = workOf(fleet);
    const { say } = doerOf(context);
    // 0 stands for a new project.
    const id = Number(params.id) || 0;
    const [name = '', color = ''] = [params.name?.trim(), params.color];
    const old = projects.find((one) => one.id === id);
    if (!name) return refused(say('A project needs a name.', 'Un projet a besoin d’un nom.'));
    // An id that finds nothing is refused, so a deleted project doesn't come back as a new one.
    if (id && !old) return refused(say('This project has been archived.', 'Ce projet a été archivé.'));
    // Capitals don't count. The project itself is left out, so it can be saved under its own name.
    if (projects.some((one) => one !== old && one.name.toLowerCase() === name.toLowerCase()))
      return refused(say('Another project has this name.', 'Un autre projet porte ce nom.'));
    if (old) Object.assign(old, { name, color });
    else projects.push({ id: world.nextId(), name, color });
    return { ...DONE, id: old?.id ?? projects.at(-1)!.id };
  }),
  /** Its tasks stay, without a project. */
  'plug/WorkTasks/project_del': managing((context) => {
    const work = workOf(context.fleet);
    const id = Number(context.params.id);
    if (!work.projects.some((project) => project.id === id)) return refused('_NOT_FOUND_');
    work.projects = work.projects.filter((project) => project.id !== id);
    // Runs over subtasks too, so no task keeps the deleted id.
    for (const task of work.tasks) if (task.project === id) task.project = 0;
    return DONE;
  }),
};
