import type { RouteTable } from '@/core/navigation/route_table';

export type AdminRoutes = {
  ServerMonitoring: undefined;
  MonitoringAccounts: undefined;
  Monitoring: { accountId: number; accountName?: string };
  DeviceDiagnostic: { vindex: number; tag?: string; serial?: string; model?: string; linked?: boolean };
  PartnerDashboard: undefined;
  WsDebug: undefined;
};

export const adminRoutes: RouteTable<AdminRoutes> = {
  ServerMonitoring: {
    load: () => import('./connections/server_monitoring_screen').then((m) => m.ServerMonitoringScreen),
  },
  MonitoringAccounts: {
    load: () => import('./accounts/monitoring_accounts_screen').then((m) => m.MonitoringAccountsScreen),
  },
  Monitoring: { load: () => import('./monitoring/monitoring_screen').then((m) => m.MonitoringScreen) },
  DeviceDiagnostic: {
    load: () => import('./device_console/device_diagnostic_screen').then((m) => m.DeviceDiagnosticScreen),
  },
  PartnerDashboard: { load: () => import('./partner/partner_dashboard_screen').then((m) => m.PartnerDashboardScreen) },
  WsDebug: { load: () => import('./socket_log/ws_debug_screen').then((m) => m.WsDebugScreen) },
};
