import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

import type { MaintenanceTask } from './api/tasks';

export type TaskRoutes = {
  Calendar: undefined;
  TaskEdit: { task?: MaintenanceTask } | undefined;
  /** `date` is the day to start from, YYYY-MM-DD. */
  TaskWizard: { date?: string; onboarding?: boolean } | undefined;
};

export const taskRoutes: RouteTable<TaskRoutes> = {
  Calendar: { load: () => import('./calendar/calendar_screen').then((m) => m.CalendarScreen) },
  TaskEdit: { load: () => import('./editor/task_edit_screen').then((m) => m.TaskEditScreen), options: fromBelow },
  TaskWizard: { load: () => import('./wizard/task_wizard_screen').then((m) => m.TaskWizardScreen), options: fromBelow },
};
