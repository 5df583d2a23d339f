/**
 * The values of one report's form, as they are sent: the period (`date1`, `date2`, `time1`, `time2`), the ids under `vs`,
 * `ds` or `ts`, and each option under its name.
 */
export type ReportFormValues = Readonly<
  Record<string, string | number | boolean | readonly (string | number)[] | null | undefined>
>;

export type MessagingScreens = {
  MailingLists: undefined;
  MailReports: undefined;
  PopMessages: undefined;
  SendSms: undefined;
  SmsAlerts: undefined;
  SmsTracking: undefined;
};

export type ReportRoutes = MessagingScreens & {
  Reports: undefined;
  ReportParams: { reportId: string; favoriteId?: string };
  ReportView: { reportId: string; params?: ReportFormValues };
  ScheduledReports: undefined;
};
