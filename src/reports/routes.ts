import type { RouteTable } from '@/core/navigation/route_table';

/**
 * The values of one report's form, as they are sent: the period (`date1`, `date2`, `time1`, `time2`), the ids under `vs`,
 * `ds` or `ts`, and each option under its name.
 */
export type ReportFormValues = Readonly<
  Record<string, string | number | boolean | readonly (string | number)[] | null | undefined>
>;

export type ReportRoutes = {
  Reports: undefined;
  ReportParams: { reportId: string; favoriteId?: string };
  ReportView: { reportId: string; params?: ReportFormValues };
  ScheduledReports: undefined;
  MailingLists: undefined;
  MailReports: undefined;
  PopMessages: undefined;
  SendSms: undefined;
  SmsAlerts: undefined;
  SmsTracking: undefined;
};

export const reportRoutes: RouteTable<ReportRoutes> = {
  Reports: { load: () => import('./menu/reports_menu_screen').then((m) => m.ReportsMenuScreen) },
  ReportParams: { load: () => import('./form/report_params_screen').then((m) => m.ReportParamsScreen) },
  ReportView: { soon: 'Report' },
  ScheduledReports: {
    load: () => import('./schedules/scheduled_reports_screen').then((m) => m.ScheduledReportsScreen),
  },
  MailingLists: { soon: 'Mailing lists' },
  MailReports: { soon: 'Reports by email' },
  PopMessages: { soon: 'Broadcast messages' },
  SendSms: { soon: 'Send SMS' },
  SmsAlerts: { soon: 'SMS alerts' },
  SmsTracking: { soon: 'SMS tracking' },
};
