/*
 * Maps the report and messaging routes to their screens, each loaded by a dynamic import once its
 * `load` is called. The messaging routes are built first, with an accent and a glyph in common,
 * and then spread into the full table.
 */
import { inLook, type RouteTable } from '@/core/navigation/route_table';

import { MSG_ACCENT, MSG_GLYPHS } from './kit';
import type { MessagingScreens, ReportRoutes } from './route_params';

/**
 * Each path is a literal, because the bundler has to find it without running the code. The `then`
 * picks the named export, since the module itself isn't a component.
 */
const messagingRoutes = inLook<MessagingScreens>(
  { accent: MSG_ACCENT, glyph: MSG_GLYPHS.mail },
  {
    MailingLists: {
      load: () => import('./messaging/mailing_lists/mailing_lists_screen').then((m) => m.MailingListsScreen),
    },
    MailReports: {
      load: () => import('./messaging/mail_reports/mail_reports_screen').then((m) => m.MailReportsScreen),
    },
    PopMessages: { load: () => import('./messaging/broadcasts/pop_messages_screen').then((m) => m.PopMessagesScreen) },
    SendSms: { load: () => import('./messaging/send_sms/send_sms_screen').then((m) => m.SendSmsScreen) },
    SmsAlerts: { load: () => import('./messaging/sms_alerts/sms_alerts_screen').then((m) => m.SmsAlertsScreen) },
    SmsTracking: {
      load: () => import('./messaging/sms_tracking/sms_tracking_screen').then((m) => m.SmsTrackingScreen),
    },
  },
);

/**
 * The messaging routes come last, so one of them would win over an entry of the same name above.
 */
export const reportRoutes: RouteTable<ReportRoutes> = {
  Reports: { load: () => import('./menu/reports_menu_screen').then((m) => m.ReportsMenuScreen) },
  ReportParams: { load: () => import('./form/report_params_screen').then((m) => m.ReportParamsScreen) },
  ReportView: { load: () => import('./viewer/report_view_screen').then((m) => m.ReportViewScreen) },
  ScheduledReports: {
    load: () => import('./schedules/scheduled_reports_screen').then((m) => m.ScheduledReportsScreen),
  },
  ...messagingRoutes,
};
