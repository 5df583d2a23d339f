import type { RouteTable } from '@/core/navigation/route_table';

export type ReportRoutes = {
  Reports: undefined;
  ReportParams: { reportId: string; favoriteId?: string };
  /** `params` holds the values of the report's form. */
  ReportView: { reportId: string; params?: object };
  ScheduledReports: undefined;
  MailingLists: undefined;
  MailReports: undefined;
  PopMessages: undefined;
  SendSms: undefined;
  SmsAlerts: undefined;
  SmsTracking: undefined;
};

export const reportRoutes: RouteTable<ReportRoutes> = {
  Reports: { soon: 'Reports' },
  ReportParams: { soon: 'Report' },
  ReportView: { soon: 'Report' },
  ScheduledReports: { soon: 'Scheduled reports' },
  MailingLists: { soon: 'Mailing lists' },
  MailReports: { soon: 'Reports by email' },
  PopMessages: { soon: 'Broadcast messages' },
  SendSms: { soon: 'Send SMS' },
  SmsAlerts: { soon: 'SMS alerts' },
  SmsTracking: { soon: 'SMS tracking' },
};
