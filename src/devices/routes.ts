import type { RouteTable } from '@/core/navigation/route_table';

export type DeviceRoutes = {
  DevicesMenu: undefined;
  DiagnosticPicker: undefined;
  DeviceSetupWizard: { vindex: number; tag?: string; linked?: boolean };
  PluginVehicles: undefined;
  DeviceProfiles: undefined;
  DeviceProfileDetail: { id: number; name?: string };
  HotlineMenu: undefined;
  HotlineTickets: undefined;
  /** The filters that the list starts with. */
  HotlineGprs: { period?: number; customer?: number } | undefined;
  HotlineCharts: undefined;
  HotlineLinkStatus: undefined;
  HotlineOdoHealth: undefined;
  HotlineContact: undefined;
  HotlineSmsGateways: undefined;
  HotlineSmtp: undefined;
};

export const deviceRoutes: RouteTable<DeviceRoutes> = {
  DevicesMenu: { soon: 'Devices' },
  DiagnosticPicker: { soon: 'Diagnostic case' },
  DeviceSetupWizard: { soon: 'Tracker setup' },
  PluginVehicles: { soon: 'Fleet' },
  DeviceProfiles: { soon: 'Device Profiles' },
  DeviceProfileDetail: { soon: 'Device Profiles' },
  HotlineMenu: { soon: 'Hotline' },
  HotlineTickets: { soon: 'Tickets Manager' },
  HotlineGprs: { soon: 'GPRS volume analyser' },
  HotlineCharts: { soon: 'Connection Charts' },
  HotlineLinkStatus: { soon: 'Link Status' },
  HotlineOdoHealth: { soon: 'ODO Health Monitor' },
  HotlineContact: { soon: 'Hotline Contact' },
  HotlineSmsGateways: { soon: 'SMS Gateway' },
  HotlineSmtp: { soon: 'SMTP Settings' },
};
