/*
 * Declares the organizer's routes twice over: as a type that says which parameters each one takes,
 * and as a table that says how its screen is loaded. Both use the same names, and navigation calls
 * elsewhere use them too, so a route is added, renamed or removed in both places together. The
 * finished table is exported with the organizer's accent colour.
 */
import { fromBelow, inLook, type RouteTable } from '@/core/navigation/route_table';

import { ORG_ACCENT } from './kit';

/**
 * A plain undefined marks a route without parameters, and a union with undefined one that can also
 * be opened without them. OrganizerFlow and OrganizerTaskDetail have no such union, as each needs
 * the id of what it shows.
 */
export type OrganizerRoutes = {
  OrganizerMenu: undefined;
  OrganizerActivities: { onlyNew?: boolean } | undefined;
  OrganizerFlow: { feedbackId: number; title?: string };
  /** Without an id the editors make a new record. */
  OrganizerFeedbackEdit: { feedbackId?: number } | undefined;
  /**
   * The projects screen passes the id of the pressed project.
   */
  OrganizerTasks: { projectId?: number } | undefined;
  OrganizerTaskDetail: { id: number; title?: string };
  /** A new one belongs to the project at first. */
  OrganizerTaskEdit: { id?: number; projectId?: number } | undefined;
  OrganizerProjects: undefined;
  OrganizerAiReplies: undefined;
  OrganizerMailboxes: undefined;
  OrganizerTypes: undefined;
  OrganizerRoles: undefined;
  OrganizerCouriers: undefined;
  OrganizerCourierEdit: { id?: number } | undefined;
  /**
   * The bonus card opens this as "self" with the sub-user's id and name, or as "team" with
   * neither.
   */
  PerformanceBonus: { mode?: 'self' | 'team'; employeeId?: number; employeeName?: string } | undefined;
  /**
   * This menu refers to the four routes after it by name in its entries, so renaming one of them
   * has to be followed there.
   */
  PayrollMenu: undefined;
  Attendance: undefined;
  Timesheet: undefined;
  Payroll: undefined;
  Payslips: undefined;
};

/**
 * Each load is a function, so a screen's module is imported when load is called and not when this
 * table is built. The import yields the whole module, from which then picks the one component. The
 * bundler has to find the paths in the source, so they are written out as literals and not put
 * together from the route names.
 */
const table: RouteTable<OrganizerRoutes> = {
  OrganizerMenu: { load: () => import('./menu/organizer_menu_screen').then((m) => m.OrganizerMenuScreen) },
  OrganizerActivities: {
    load: () => import('./activities/organizer_activities_screen').then((m) => m.OrganizerActivitiesScreen),
  },
  OrganizerFlow: { load: () => import('./thread/organizer_flow_screen').then((m) => m.OrganizerFlowScreen) },
  OrganizerFeedbackEdit: {
    // This route and the two other editors, for tasks and for letters, carry the fromBelow option;
    // the remaining routes set no options.
    load: () => import('./activity_editor/organizer_feedback_edit_screen').then((m) => m.OrganizerFeedbackEditScreen),
    options: fromBelow,
  },
  OrganizerTasks: { load: () => import('./work_tasks/organizer_tasks_screen').then((m) => m.OrganizerTasksScreen) },
  OrganizerTaskDetail: {
    load: () => import('./work_task/organizer_task_detail_screen').then((m) => m.OrganizerTaskDetailScreen),
  },
  OrganizerTaskEdit: {
    load: () => import('./work_task_editor/organizer_task_edit_screen').then((m) => m.OrganizerTaskEditScreen),
    options: fromBelow,
  },
  OrganizerProjects: {
    load: () => import('./projects/organizer_projects_screen').then((m) => m.OrganizerProjectsScreen),
  },
  OrganizerAiReplies: {
    load: () => import('./drafted_replies/organizer_ai_replies_screen').then((m) => m.OrganizerAiRepliesScreen),
  },
  OrganizerMailboxes: {
    load: () => import('./mailboxes/organizer_mailboxes_screen').then((m) => m.OrganizerMailboxesScreen),
  },
  OrganizerTypes: { load: () => import('./activity_types/organizer_types_screen').then((m) => m.OrganizerTypesScreen) },
  OrganizerRoles: { load: () => import('./roles/organizer_roles_screen').then((m) => m.OrganizerRolesScreen) },
  OrganizerCouriers: {
    load: () => import('./letters/organizer_couriers_screen').then((m) => m.OrganizerCouriersScreen),
  },
  OrganizerCourierEdit: {
    load: () => import('./letters/organizer_courier_edit_screen').then((m) => m.OrganizerCourierEditScreen),
    options: fromBelow,
  },
  PerformanceBonus: { load: () => import('./bonus/performance_bonus_screen').then((m) => m.PerformanceBonusScreen) },
  PayrollMenu: { load: () => import('./payroll_menu/payroll_menu_screen').then((m) => m.PayrollMenuScreen) },
  Attendance: { load: () => import('./attendance/attendance_screen').then((m) => m.AttendanceScreen) },
  Timesheet: { load: () => import('./timesheet/timesheet_screen').then((m) => m.TimesheetScreen) },
  Payroll: { load: () => import('./payroll/payroll_screen').then((m) => m.PayrollScreen) },
  Payslips: { load: () => import('./payslips/payslips_screen').then((m) => m.PayslipsScreen) },
};

/**
 * The look is applied to the table as a whole, so a route added above gets the accent without
 * naming it.
 */
export const organizerRoutes = inLook({ accent: ORG_ACCENT }, table);
