/*
 * Answers the requests on an account's maintenance tasks and on the categories they are filed
 * under. Creating and updating share `store`, which checks what the chosen trigger needs and then
 * writes the task as a whole, while closing and reopening only merge a few fields. Changes to an
 * existing task first look it up by id through `onKnown`. Listing turns each task into a row whose
 * progress is worked out from its vehicle text.
 */
import { refused, type Answers, type Context } from '../../context';
import { dayText, readDate } from '../../world/clock';
import { perAccount } from '../../world/kept';
import { DONE, managing } from '../messaging/records';
import { BY_DATE, BY_HOURS, BY_KM, seedCategories, seedTasks, type Task } from './seed';

const tasksOf = perAccount(seedTasks);
const categoriesOf = perAccount(seedCategories);

const ALL = -99;

/** Each vehicle's item ends with whether it is done. */
const vehiclesOf = ({ vehlist }: Task) => vehlist.match(/\|[01]\*?(?=,\*?\d+\||$)/g) ?? [];

function rowOf(task: Task) {
  const { closed, created, ...kept } = task;
  // An end counts only before a comma with the next id and bar, or at the end of the text, so a
  // comma inside a vehicle's name doesn't split it.
  const vehicles = vehiclesOf(task);
  const done = vehicles.filter((end) => end.startsWith('|1')).length;
  // With 1 of 3 vehicles done, `rate` is 333 / 10 = 33.3. A closed task shows 100 whatever its
  // vehicles say, and one without vehicles 0.
  const row = {
    ...kept,
    // The database has no empty date.
    date_issue: task.date_issue ? `${task.date_issue} 00:00:00` : '0000-00-00 00:00:00',
    date_created: `${created} 09:14:00`,
    close: Number(closed),
    rate: closed ? 100 : vehicles.length ? Math.round((done / vehicles.length) * 1000) / 10 : 0,
    total: vehicles.length,
  };
  // Tasks that were written by the older desktop client come with every number as text.
  return task.id % 4 ? row : Object.fromEntries(Object.entries(row).map(([key, value]) => [key, value && `${value}`]));
}

function store({ params, fleet, world, now }: Context, old?: Task) {
  const read = (name: string) => Number(params[name]) || 0;
  const text = (name: string) => params[name] ?? '';
  const [name, trigger] = [text('schedule_name').trim(), read('dest_type')];
  const due = readDate(params.date_issue);
  if (!name) return refused('_EMPTY_NAME_');
  if (![BY_KM, BY_DATE, BY_HOURS].includes(trigger)) return refused('Unknown trigger');
  // A task by date that has no day yet can be saved again without one: both "" and the zero date
  // that `rowOf` sends lack a digit from 1 to 9.
  const staysUndated = old?.dest_type === BY_DATE && !old.date_issue && !/[1-9]/.test(text('date_issue'));
  if (trigger === BY_DATE && Number.isNaN(due) && !staysUndated) return refused('_WRONG_DATE_');
  if (trigger === BY_KM && read('odometer_issue') <= 0) return refused('The distance must be above 0');
  if (trigger === BY_HOURS && read('enghours') <= 0) return refused('The engine hours must be above 0');
  // Values of the other triggers are cleared, so a task moved from kilometres to a date loses its
  // distance. Only the id, closing state, report and creation day survive from the old task.
  const stored: Task = {
    id: old?.id ?? world.nextId(),
    schedule_name: name,
    dest_type: trigger,
    date_issue: trigger === BY_DATE && !staysUndated ? dayText(due) : '',
    odometer_issue: trigger === BY_KM ? read('odometer_issue') : 0,
    enghours: trigger === BY_HOURS ? read('enghours') : 0,
    abs_mode: read('abs_mode'),
    details: text('details'),
    responsible: text('responsible'),
    maillist: text('maillist'),
    sms1: text('sms1'),
    sms2: text('sms2'),
    vehlist: text('vehlist'),
    list_id: read('list_id'),
    closed: old?.closed ?? false,
    report: old?.report ?? '',
    created: old?.created ?? dayText(now),
  };
  if (old) Object.assign(old, stored);
  else tasksOf(fleet).push(stored);
  return DONE;
}

const onKnown = (work: (context: Context, task: Task) => unknown) =>
  managing((context) => {
    const task = tasksOf(context.fleet).find(({ id }) => id === Number(context.params.id));
    return task ? work(context, task) : refused('_NOT_FOUND_');
  });

const change = (fields: (context: Context) => Partial<Task>) =>
  onKnown((context, task) => {
    Object.assign(task, fields(context));
    return DONE;
  });

export const answers: Answers = {
  'frm/TasksEdit/list': ({ fleet, params }) => {
    // No `list_id` means all tasks, while "0" gives only those without a category.
    const wanted = Number(params.list_id ?? ALL);
    return {
      rows: tasksOf(fleet)
        .filter(({ list_id }) => wanted === ALL || list_id === wanted)
        .map(rowOf),
    };
  },
  'frm/TasksEdit/new': managing((context) => store(context)),
  'frm/TasksEdit/update': onKnown(store),
  'frm/TasksEdit/close': change(({ params }) => ({ closed: true, report: params.report ?? '' })),
  'frm/TasksEdit/reopen': change(() => ({ closed: false })),
  'frm/TasksEdit/delete': onKnown(({ fleet }, task) => {
    // `onKnown` found the task in this list, so `indexOf` can't give -1, which would remove the
    // last task instead.
    tasksOf(fleet).splice(tasksOf(fleet).indexOf(task), 1);
    return DONE;
  }),
  'tab/Calendar/grp-list': ({ fleet }) => ({ rows: categoriesOf(fleet) }),
  'tab/Calendar/grp-update': managing(({ fleet, params, world }) => {
    const name = params.name?.trim();
    if (!name) return refused('_EMPTY_NAME_');
    if (params.action !== 'new') return refused('Unknown action');
    const known = categoriesOf(fleet);
    // A name that exists already is answered as done, without a second entry.
    if (!known.some((category) => category.name === name)) known.push({ id: world.nextId(), name });
    return DONE;
  }),
};
