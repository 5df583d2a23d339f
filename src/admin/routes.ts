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
  ServerMonitoring: { soon: 'Server monitoring' },
  MonitoringAccounts: { soon: 'Monitoring' },
  Monitoring: { soon: 'Monitoring' },
  DeviceDiagnostic: { soon: 'Diagnostic' },
  PartnerDashboard: { soon: 'Dashboard' },
  WsDebug: { soon: 'WebSocket Debug' },
};
