import { navigate } from '@/core/navigation/navigation';
import { TONES } from '@/core/theme/tones';
import type { MenuEntry } from '@/kit/menu/menu_entry';

/** The menu of a sub-user, or of the account's main user, whose id is 0. */
export const entriesFor = (subUser: number, isAdmin: boolean): MenuEntry[] => [
  {
    label: 'Activities',
    desc: 'Collaborative feedback & follow-ups',
    glyph: 'alarmavailablebusinessclockhelpinternetmanag',
    color: '#ec4899',
    screen: 'OrganizerActivities',
  },
  {
    label: 'Tasks',
    desc: 'Assignments, deadlines & checklists',
    glyph: 'ticket',
    color: TONES.blue,
    screen: 'OrganizerTasks',
  },
  {
    label: 'AI Replies',
    desc: 'Assistant drafts awaiting your review',
    glyph: 'mmail',
    color: '#06b6d4',
    screen: 'OrganizerAiReplies',
  },
  {
    label: 'Couriers',
    desc: 'Letters & correspondence',
    glyph: 'new-message',
    color: TONES.amber,
    screen: 'OrganizerCouriers',
  },
  {
    label: 'Performance Bonus',
    desc: subUser ? 'Your monthly bonus, rule by rule' : 'Monthly evaluation from the house rules',
    glyph: 'star1',
    color: '#10b981',
    action: () => navigate('PerformanceBonus', subUser ? { mode: 'self', employeeId: subUser } : { mode: 'team' }),
  },
  {
    label: 'Activity Types',
    desc: 'Reasons & classifications',
    glyph: 'cog',
    color: '#0ea5e9',
    screen: 'OrganizerTypes',
    hidden: !isAdmin,
  },
  {
    label: 'Team Roles',
    desc: 'Colleagues visibility & category',
    glyph: 'cog2',
    color: TONES.violet,
    screen: 'OrganizerRoles',
    hidden: !isAdmin,
  },
];
