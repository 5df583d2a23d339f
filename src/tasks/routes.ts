import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

export type TaskRoutes = {
  Calendar: undefined;
  TaskEdit: { task?: object } | undefined;
  /** `date` is the day to start from, YYYY-MM-DD. */
  TaskWizard: { date?: string; onboarding?: boolean } | undefined;
};

export const taskRoutes: RouteTable<TaskRoutes> = {
  Calendar: { soon: 'Maintenance Reminders' },
  TaskEdit: { soon: 'Task', options: fromBelow },
  TaskWizard: { soon: 'New task', options: fromBelow },
};
