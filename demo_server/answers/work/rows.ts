/** How tasks go over the wire. */
import type { Context } from '../../context';
import { dateText, dayText, readDate } from '../../world/clock';
import { customersOf } from '../../world/customers';
import { MINUTE } from '../../world/days';
import { staffOf } from '../organizer/staff';
import { workOf } from './seed';
import { isClosed, type Step, type WorkTask } from './types';

/**
 * A step not yet taken goes out as empty text.
 */
const textOf = (at?: number) => (at === undefined ? '' : dateText(at));

/**
 * Subtasks have a parent other than 0 and are left out.
 */
export const topTasks = ({ fleet }: Context) => workOf(fleet).tasks.filter(({ parent }) => !parent);

/**
 * Without a readable due date the comparison is with NaN, which is false, so such a task is not
 * overdue.
 */
export const isOverdue = (task: WorkTask, now: number) => !isClosed(task) && readDate(task.due) < now;

/**
 * Compares texts: the due date begins with its day. An empty one doesn't match.
 */
export const isDueToday = (task: WorkTask, now: number) => !isClosed(task) && task.due.startsWith(dayText(now));

/** Reads the names once for all the rows of a reply. */
export function rowMaker(context: Context) {
  // The lookup maps are filled here and not refreshed, so make a new row maker for each reply,
  // after any change to names or projects.
  const { fleet, now } = context;
  const { tasks, projects } = workOf(fleet);
  const staff = new Map(staffOf(context).map(({ id, fullname }) => [id, fullname]));
  const customers = new Map(customersOf(fleet).map(({ id, name }) => [id, name]));
  const project = new Map(projects.map((one) => [one.id, one]));
  // Null both for what the server did itself and for an employee who is no longer on the staff.
  const nameOf = ({ by }: Step) => (by === undefined ? null : (staff.get(by) ?? null));

  // The row for lists. Ids that lead to no project, customer or employee give null names instead
  // of failing.
  const short = (task: WorkTask) => {
    // NaN without a due date, which `due_in_min` turns into null. Otherwise that field counts
    // minutes from now and goes negative once late: due an hour and a half ago gives -90.
    const due = readDate(task.due);
    // Direct children only, found by going through all the tasks for each row.
    const subtasks = tasks.filter(({ parent }) => parent === task.id);
    const row = {
      id: task.id,
      title: task.title,
      description: task.description,
      status: task.status,
      priority: task.priority,
      project_id: task.project,
      project_name: project.get(task.project)?.name ?? null,
      project_color: project.get(task.project)?.color ?? null,
      client_id: task.customer,
      client_name: customers.get(task.customer) ?? null,
      parent_id: task.parent,
      source: task.source,
      tags: task.tags,
      start_date: task.start,
      due_date: task.due,
      due_in_min: Number.isNaN(due) ? null : Math.round((due - now) / MINUTE),
      recurrence: task.recurrence,
      sla_hours: task.slaHours,
      reminder_min: task.reminder,
      progress: task.progress,
      created: dateText(task.created),
      completed: textOf(task.completed),
      acked_by: task.takenOver?.by ?? 0,
      acked_at: textOf(task.takenOver?.at),
      validated_by: task.validated?.by ?? 0,
      validated_at: textOf(task.validated?.at),
      comment_count: task.comments.length,
      check_total: task.checklist.length,
      check_done: task.checklist.filter(({ done }) => done).length,
      sub_total: subtasks.length,
      assignees: task.assignees.map(({ id, done }) => ({ id, fullname: staff.get(id) ?? null, done: Number(done) })),
    };
    // Numbers come as texts from some tables of the platform.
    return task.source
      ? { ...row, id: String(row.id), client_id: String(row.client_id), progress: `${row.progress}` }
      : row;
  };

  // The row for a single task: everything in `short`, with the checklist, comments, history and
  // subtasks written out. Where `short` turns the task's own id into text, the ids of its subtasks
  // remain numbers. Checklist marks go out as 0 or 1.
  const whole = (task: WorkTask) => ({
    ...short(task),
    checklist: task.checklist.map((item) => ({ ...item, done: Number(item.done) })),
    comments: task.comments.map((comment) => ({
      id: comment.id,
      employee: nameOf(comment),
      created: dateText(comment.at),
      content: comment.content,
      attachment: comment.attachment,
    })),
    activity: task.history.map((entry) => ({
      id: entry.id,
      employee: nameOf(entry),
      action: entry.action,
      detail: entry.detail,
      created: dateText(entry.at),
    })),
    subtasks: tasks
      .filter(({ parent }) => parent === task.id)
      .map(({ id, title, status, progress }) => ({ id, title, status, progress })),
  });

  return { short, whole };
}
