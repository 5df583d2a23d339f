/*
 * Lists the staff that the asker may see, with counts of unread observations, and changes an
 * employee's category and colleagues. The counts come from the activities each employee carried
 * out, but unread is judged for the asker, not for that employee. Changes are checked in full
 * before setRole is called.
 */
import { refused, type Answers } from '../../context';
import { DONE, idList } from '../messaging/records';
import { activitiesOf, unreadIn } from './activities';
import { administering, seenStaff, selfOf } from './rights';
import { setRole, staffOf } from './staff';

const TOTALS = -1;

export const employeeAnswers: Answers = {
  'plug/Employees/list': (context) => {
    const activities = activitiesOf(context.fleet);
    const rows = seenStaff(context).map(({ id, fullname, category, colleagues, signsIn }) => ({
      // Whoever has no login is kept in another table, whose ids come as text.
      id: signsIn ? id : String(id),
      fullname,
      category,
      colleagues: colleagues.length ? idList(colleagues) : null,
      totalnew: activities
        .filter(({ employee }) => employee === id)
        .reduce((sum, one) => sum + unreadIn(one, selfOf(context)), 0),
    }));
    if (context.params.treemode !== '1') return { success: true, rows };
    // In tree mode a row with id -1 goes first, carrying the sum of the rows below it: counts of
    // 2, 0 and 3 give 5.
    const totalnew = rows.reduce((sum, one) => sum + one.totalnew, 0);
    return { success: true, rows: [{ id: TOTALS, fullname: 'All', category: 0, colleagues: null, totalnew }, ...rows] };
  },
  'plug/Employees/update': administering((context) => {
    const { id, category, colleagues = '' } = context.params;
    const employee = staffOf(context).find((one) => one.id === Number(id));
    if (!employee) return refused('_NOT_FOUND_');
    const role = Number(category);
    if (!Number.isInteger(role) || role < 0 || role > 6) return refused('Unknown category.');
    // Dropping empty pieces copes with the trailing comma idList writes: "4,7," becomes [4, 7].
    // Any non-integer piece refuses the whole update.
    const ids = colleagues.split(',').filter(Boolean).map(Number);
    if (!ids.every(Number.isInteger)) return refused('Unknown colleague.');
    setRole(context.fleet, employee.id, { category: role, colleagues: ids });
    return DONE;
  }),
};
