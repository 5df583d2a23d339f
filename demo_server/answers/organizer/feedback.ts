/** Activities as the organizer lists them, with their threads. */
import { decode } from 'html-entities';

import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { midnight, readDate } from '../../world/clock';
import { customersOf } from '../../world/customers';
import { DAY } from '../../world/days';
import { owedBy } from '../invoicing/books';
import { DONE, managing } from '../messaging/records';
import { pageOf } from '../page';
import { activitiesOf, isUnread, typesOf, unreadIn, type Activity, type Observation } from './activities';
import { isAdmin, seenStaff, selfOf } from './rights';
import { staffOf, TECHNICAL } from './staff';

const PLUG = 'plug/ActivitiesFeedback';

const customerOf = ({ fleet }: Context, id: number) => customersOf(fleet).find((one) => one.id === id);
const typeOf = ({ fleet }: Context, id: number) => typesOf(fleet).find((one) => one.id === id);
/**
 * Counts calendar days, not spans of 24 hours: 23:00 yesterday seen at 01:00 today gives 1.
 * Rounding absorbs days of 23 or 25 hours when the clocks change.
 */
const daysSince = (at: number, now: number) => Math.round((midnight(now) - midnight(at)) / DAY);

/**
 * The lookups of activities and observations below start here, so work by staff the asker can't
 * see is reported as not found or left out. The array is a filtered copy holding the same activity
 * objects: changing an activity takes effect, but adding or removing one must go through
 * activitiesOf.
 */
function seen(context: Context) {
  const staff = new Set(seenStaff(context).map(({ id }) => id));
  return activitiesOf(context.fleet).filter(({ employee }) => staff.has(employee));
}

/**
 * Being allowed to manage is not enough: the asker must also be an admin or the employee who did
 * the activity.
 */
const mayChange = (context: Context, { employee }: Activity) =>
  context.manages && (isAdmin(context) || employee === selfOf(context));

const nameOf = (context: Context, id: number) => staffOf(context).find((one) => one.id === id)?.fullname ?? null;

/**
 * Turns ids into the names shown. When the customer is gone, client and vehicle become null. The
 * balance falls back to the customer's own figure only if owedBy gives null or undefined, so an
 * owed sum of 0 stands.
 */
function row(context: Context, activity: Activity) {
  const customer = customerOf(context, activity.customer);
  const type = typeOf(context, activity.type);
  return {
    id: activity.id,
    client: customer?.name ?? null,
    employee: nameOf(context, activity.employee),
    category: type?.category ?? 0,
    type: type?.typename ?? '',
    vehicle: customer?.vehicles.find(({ id }) => id === activity.vehicle)?.tag ?? null,
    action: activity.action,
    totalnew: unreadIn(activity, selfOf(context)),
    // The server counts these in its database, which gives them as text.
    totalflow: String(activity.flow.length),
    elapsdays: daysSince(activity.at, context.now),
    balance: owedBy(context.world, activity.customer) ?? customer?.balance ?? 0,
  };
}

/**
 * A negative `employeeid` means everybody, and 0 for client, type or category means no filter.
 * Cheap filters on ids and dates run first; the text search follows on finished rows because it
 * looks at names and tags; paging comes last.
 */
function list(context: Context) {
  const { employeeid = '-1', onlynew, usedate, date1, date2, time1, time2 } = context.params;
  const [client = 0, type = 0, category = 0] = ['clientid', 'typeid', 'typecategory'].map((key) =>
    Number(context.params[key] ?? 0),
  );
  const query = context.params.query?.trim().toLowerCase() ?? '';
  // The end is widened by 1000 ms below, so the whole closing second counts: with an end of
  // 17:30:00, an activity at 17:30:00.500 is still found.
  const [from, to] = [readDate(date1, time1), readDate(date2, time2)];
  const found = seen(context).filter(
    (one) =>
      (Number(employeeid) < 0 || one.employee === Number(employeeid)) &&
      (usedate !== '1' || (one.at >= from && one.at < to + 1000)) &&
      (!client || one.customer === client) &&
      (!type || one.type === type) &&
      (!category || typeOf(context, one.type)?.category === category) &&
      (onlynew !== '1' || unreadIn(one, selfOf(context)) > 0),
  );
  // The action is decoded so that "réparation" finds "R&eacute;paration". An empty query keeps
  // every row, since the action is always a text and contains ''.
  const rows = found
    .map((one) => row(context, one))
    .filter((one) =>
      [one.client, one.vehicle, one.type, decode(one.action), one.employee].some((text) =>
        text?.toLowerCase().includes(query),
      ),
    );
  return pageOf(context, rows);
}

/**
 * Opening a thread marks all of it as read by the asker, so this reading request changes state.
 */
function thread(context: Context) {
  const self = selfOf(context);
  const activity = seen(context).find(({ id }) => id === Number(context.params.feedbackid));
  if (!activity) return { success: true, rows: [], totalCount: 0 };
  const flow = activity.flow.map((one) => ({
    id: one.id,
    content: one.content,
    employee: nameOf(context, one.author),
    editable: context.manages && one.author === self,
    // Of what one wrote oneself: whether anybody else has read it.
    readed: one.author === self ? [...one.readBy].some((reader) => reader !== self) : !isUnread(one, self),
    elapsdays: daysSince(one.at, context.now),
  }));
  const answer = { ...row(context, activity), editable: mayChange(context, activity), flow };
  // Must come after the answer is built: `readed` and `totalnew` still show what was new on this
  // opening, and the next call shows it as read. It also adds authors to their own `readBy`, which
  // is why `readed` ignores the asker there.
  for (const one of activity.flow) one.readBy.add(self);
  return { success: true, rows: [answer], totalCount: 1 };
}

/** Runs on an observation that the asker wrote. */
const onOwn = (work: (context: Context, one: Observation, activity: Activity) => unknown, field: 'id' | 'flowid') =>
  managing((context) => {
    const id = Number(context.params[field]);
    const activity = seen(context).find(({ flow }) => flow.some((one) => one.id === id));
    const one = activity?.flow.find((each) => each.id === id);
    if (!activity || !one) return refused('_NOT_FOUND_');
    // Only the author passes, admins included. An observation by someone else gives NO_RIGHT,
    // while one that isn't visible gives _NOT_FOUND_.
    return one.author === selfOf(context) ? work(context, one, activity) : NO_RIGHT;
  });

/**
 * Checks visibility and managing only. Update and deletefeed add mayChange themselves; newflow
 * does not, so a manager can reply to any activity they can see.
 */
const onActivity = (work: (context: Context, activity: Activity) => unknown, field: 'id' | 'feedbackid') =>
  managing((context) => {
    const activity = seen(context).find(({ id }) => id === Number(context.params[field]));
    return activity ? work(context, activity) : refused('_NOT_FOUND_');
  });

/**
 * `readBy` starts empty: isUnread leaves the author out, so it is new to everyone else at once.
 */
const observation = (context: Context, content: string): Observation => ({
  id: context.world.nextId(),
  author: selfOf(context),
  at: context.now,
  content,
  attachment: '',
  readBy: new Set<number>(),
});

/** What an activity is about, or why it can't be stored. */
function readActivity(context: Context, old?: Activity) {
  const { clientid, type, action = '', vindex = '-1' } = context.params;
  const customer = customerOf(context, Number(clientid));
  // On update, a customer or type that no longer exists is accepted if it is the one already
  // stored. An activity with customer 0 can thus still have its action edited when `clientid` is
  // "0".
  const kept = old && { customer: old.customer === Number(clientid), type: old.type === Number(type) };
  if (!customer && !kept?.customer) return 'Unknown customer.';
  if (!typeOf(context, Number(type)) && !kept?.type) return 'Unknown reason.';
  if (!action.trim()) return 'The action is missing.';
  // The vehicle must belong to the chosen customer; otherwise it becomes -1. Technical work then
  // is refused, unless the customer is gone and there is no vehicle to choose from.
  const vehicle = customer?.vehicles.find(({ id }) => id === Number(vindex))?.id ?? -1;
  if (customer && vehicle < 0 && typeOf(context, Number(type))?.category === TECHNICAL)
    return 'The vehicle is missing.';
  return { customer: Number(clientid), type: Number(type), action, vehicle };
}

export const feedbackAnswers: Answers = {
  [`${PLUG}/access`]: (context) => {
    // Without a `user` the level counts as 3, so the answer says "admin". Filtering by
    // classification starts at level 2.
    const level = context.user?.level ?? 3;
    return {
      success: true,
      rows: [
        {
          isadmin: isAdmin(context) ? '1' : '0',
          level: level >= 3 ? 'admin' : level === 2 ? 'manager' : 'member',
          canfilterclient: 1,
          canfilterclassification: level >= 2,
        },
      ],
    };
  },
  [`${PLUG}/list`]: list,
  [`${PLUG}/flowlist`]: thread,
  // An unknown or invisible id gives success with no rows, not a refusal.
  [`${PLUG}/get`]: (context) => ({
    success: true,
    rows: seen(context)
      .filter(({ id }) => id === Number(context.params.id))
      .map((one) => ({
        id: one.id,
        clientid: String(one.customer),
        type: one.type,
        action: one.action,
        vindex: one.vehicle,
        category: typeOf(context, one.type)?.category ?? 0,
      })),
  }),
  [`${PLUG}/getflow`]: (context) => ({
    success: true,
    rows: seen(context)
      .flatMap(({ flow }) => flow)
      .filter(({ id }) => id === Number(context.params.flowid))
      .map(({ id, content, attachment }) => ({ id, content, attachment })),
  }),
  [`${PLUG}/customers`]: (context) => {
    const query = context.params.query?.trim().toLowerCase() ?? '';
    const found = customersOf(context.fleet).filter(({ name }) => name.toLowerCase().includes(query));
    // Sorting works on the mapped copy, so the stored order of customers is untouched.
    return {
      success: true,
      rows: found.map(({ id, name }) => ({ id, name })).sort((a, b) => a.name.localeCompare(b.name)),
    };
  },
  [`${PLUG}/vehicles`]: (context) => ({
    success: true,
    rows: customerOf(context, Number(context.params.customerid))?.vehicles ?? [],
  }),
  [`${PLUG}/new`]: managing((context) => {
    const read = readActivity(context);
    const report = context.params.report?.trim();
    if (typeof read === 'string') return refused(read);
    if (!report) return refused('The report is missing.');
    // The id is drawn only after all checks, so a refused request uses none up.
    const id = context.world.nextId();
    const flow = [observation(context, report)];
    // Adding at the front keeps the list newest first, as `at` is the current time. The report
    // becomes the first observation of the thread.
    activitiesOf(context.fleet).unshift({ ...read, id, employee: selfOf(context), at: context.now, flow });
    return { ...DONE, id };
  }),
  [`${PLUG}/update`]: onActivity((context, activity) => {
    if (!mayChange(context, activity)) return NO_RIGHT;
    const read = readActivity(context, activity);
    if (typeof read === 'string') return refused(read);
    // Replaces customer, type, action and vehicle only; the id, employee, time and thread stay.
    Object.assign(activity, read);
    return DONE;
  }, 'id'),
  [`${PLUG}/deletefeed`]: onActivity((context, activity) => {
    if (!mayChange(context, activity)) return NO_RIGHT;
    // Splices the account's own list, because removing from the result of `seen` would leave the
    // activity in place.
    const all = activitiesOf(context.fleet);
    all.splice(all.indexOf(activity), 1);
    return DONE;
  }, 'feedbackid'),
  [`${PLUG}/newflow`]: onActivity((context, activity) => {
    const content = context.params.content?.trim();
    if (!content) return refused('The observation is empty.');
    activity.flow.push(observation(context, content));
    return DONE;
  }, 'feedbackid'),
  [`${PLUG}/updateflow`]: onOwn((context, one) => {
    const { content = '', attachment = '' } = context.params;
    if (!content.trim()) return refused('The observation is empty.');
    // An omitted attachment is cleared. `readBy` is left alone, so colleagues who read the earlier
    // text don't see the edited one as new.
    Object.assign(one, { content, attachment });
    return DONE;
  }, 'id'),
  [`${PLUG}/deleteflow`]: onOwn((_context, one, { flow }) => {
    flow.splice(flow.indexOf(one), 1);
    return DONE;
  }, 'flowid'),
};
