import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

type EditMode = 'new' | 'update';

export type OrganizerRoutes = {
  OrganizerMenu: undefined;
  OrganizerActivities: { onlyNew?: boolean } | undefined;
  OrganizerFlow: { feedbackId: number; title?: string };
  OrganizerFeedbackEdit: { mode?: EditMode; feedbackId?: number } | undefined;
  OrganizerTasks: { projectId?: number } | undefined;
  OrganizerTaskDetail: { id: number; title?: string };
  OrganizerTaskEdit: { mode?: EditMode; id?: number } | undefined;
  OrganizerProjects: undefined;
  OrganizerAiReplies: undefined;
  OrganizerMailboxes: undefined;
  OrganizerTypes: undefined;
  OrganizerRoles: undefined;
  OrganizerCouriers: undefined;
  OrganizerCourierEdit: { mode?: EditMode; id?: number } | undefined;
  PerformanceBonus: { mode?: 'self' | 'team'; employeeId?: number; employeeName?: string } | undefined;
  PayrollMenu: undefined;
  Attendance: undefined;
  Timesheet: undefined;
  Payroll: undefined;
  Payslips: undefined;
};

export const organizerRoutes: RouteTable<OrganizerRoutes> = {
  OrganizerMenu: { soon: 'Organizer' },
  OrganizerActivities: { soon: 'Activities' },
  OrganizerFlow: { soon: 'Activity' },
  OrganizerFeedbackEdit: { soon: 'Activity', options: fromBelow },
  OrganizerTasks: { soon: 'Tasks' },
  OrganizerTaskDetail: { soon: 'Task' },
  OrganizerTaskEdit: { soon: 'Task', options: fromBelow },
  OrganizerProjects: { soon: 'Projects' },
  OrganizerAiReplies: { soon: 'AI Replies' },
  OrganizerMailboxes: { soon: 'Mailboxes' },
  OrganizerTypes: { soon: 'Activity Types' },
  OrganizerRoles: { soon: 'Team Roles' },
  OrganizerCouriers: { soon: 'Letters' },
  OrganizerCourierEdit: { soon: 'Letter', options: fromBelow },
  PerformanceBonus: { soon: 'Performance bonus' },
  PayrollMenu: { soon: 'Payroll' },
  Attendance: { soon: 'Attendance' },
  Timesheet: { soon: 'Timesheet' },
  Payroll: { soon: 'Payroll' },
  Payslips: { soon: 'Payslips' },
};
