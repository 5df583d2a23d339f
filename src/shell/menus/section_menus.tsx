import { menuScreen } from '@/kit/menu/menu_screen';

export const DriversMenuScreen = menuScreen('Drivers', [
  {
    title: 'Activities',
    items: [
      { label: 'Drivers Daily Activity', glyph: 59323, color: '#4d4d4d', report: 'DriversActivityDaily' },
      { label: 'Drivers Activity Summary', glyph: 59326, color: '#4d4d4d', report: 'DriversActivitySummary' },
      { label: 'Drivers Last Location', glyph: 59325, color: '#4d4d4d', report: 'DriversLocation' },
    ],
  },
  {
    title: 'Evaluation',
    items: [
      { label: 'Drivers Scores', glyph: 59322, color: '#f5b80c', report: 'DriversScores' },
      { label: 'Drivers Scores Summary', glyph: 59131, color: '#f5b80c', report: 'DriversScoresSummary' },
      { label: 'Driving Score Bulletin', glyph: 59322, color: '#f5b80c', report: 'DrivingScoreBulletin' },
      { label: 'Drivers Report Card', glyph: 59078, color: '#f5b80c', report: 'DriversReportCard' },
      { label: 'Drivers Bulletin', glyph: 59238, color: '#f5b80c', report: 'DriversBulletin' },
      { label: 'Drivers Comparison', glyph: 59131, color: '#f5b80c', report: 'DriversComparaison' },
      { label: 'Drivers Badges', glyph: 58978, color: '#f24dab', report: 'DriversBadge' },
    ],
  },
  {
    title: 'Alerts',
    items: [
      { label: 'Drivers Alarms Summary', glyph: 59318, color: '#ee6513', report: 'DriversAlarmsSummary' },
      { label: 'Drivers Alarms Log', glyph: 59316, color: '#ee6513', report: 'DriversAlarmsDetails' },
    ],
  },
  {
    title: 'Configuration',
    items: [
      { label: 'Drivers List', glyph: 59082, color: '#006699', screen: 'DriversList' },
      { label: 'Driver groups', glyph: 59327, color: '#16a34a', screen: 'DriverGroups' },
      { label: 'Rating Rules', glyph: 59315, color: '#c0392b', screen: 'DriverScoreSettings' },
    ],
  },
]);

export const FuelMenuScreen = menuScreen('Fuel', [
  {
    items: [
      {
        label: 'Fuel Dashboard',
        desc: 'Fleet consumption overview',
        glyph: 59142,
        color: '#16a34a',
        screen: 'FuelDashboard',
      },
      { label: 'Fuel alerts', desc: 'Refills, losses, theft', glyph: 59365, color: '#c0392b', screen: 'FuelAlerts' },
      { label: 'Fuel summary', desc: 'Consumption per vehicle', glyph: 59181, color: '#4d4d4d', screen: 'FuelSummary' },
      { label: 'Tank graph', desc: 'Tank level over time', glyph: 59186, color: '#2566b8', screen: 'TankGraph' },
      { label: 'Tank profile', desc: 'Detailed tank curve', glyph: 59343, color: '#009999', screen: 'TankCurve' },
      { label: 'Fuel log', desc: 'Refill history and consumption', glyph: 59303, color: '#4d4d4d', screen: 'FuelLog' },
      {
        label: 'Consumption graphs',
        desc: 'Comparative consumption',
        glyph: 58884,
        color: '#2566b8',
        screen: 'FuelCharts',
      },
      { label: 'Fuel profiles', desc: 'Tank models catalog', glyph: 59091, color: '#16a34a', screen: 'FuelProfiles' },
    ],
  },
]);

export const MaintenanceMenuScreen = menuScreen('Maintenance', [
  {
    items: [
      {
        label: 'Maintenance Reminders',
        desc: 'Planned service calendar',
        glyph: 58890,
        color: '#F54740',
        screen: 'Calendar',
      },
      { label: 'Service Report', desc: 'Service history', glyph: 59150, color: '#4d4d4d' },
    ],
  },
]);

export const MessagingMenuScreen = menuScreen('Messaging', [
  {
    items: [
      { label: 'Chat', desc: 'Real-time messaging', glyph: 59089, color: '#3498db', screen: 'ChatList' },
      {
        label: 'Mailing lists',
        desc: 'Recipient groups used by reports and alerts',
        glyph: 59254,
        color: '#495057',
        screen: 'MailingLists',
      },
      {
        label: 'Reports by email',
        desc: 'Reports generated and sent on a schedule',
        glyph: 59256,
        color: '#17a2b8',
        screen: 'MailReports',
      },
      {
        label: 'Broadcast messages',
        desc: 'Announcements sent by the platform',
        glyph: 59263,
        color: '#007bff',
        screen: 'PopMessages',
      },
      {
        label: 'Send SMS',
        desc: 'Direct SMS to a number or to a driver',
        glyph: 59119,
        color: '#fd7e14',
        screen: 'SendSms',
      },
      {
        label: 'SMS alerts',
        desc: 'Warn by SMS or email when an alarm fires',
        glyph: 59257,
        color: '#dc3545',
        screen: 'SmsAlerts',
      },
      {
        label: 'SMS tracking',
        desc: 'Numbers allowed to query the fleet by SMS',
        glyph: 59258,
        color: '#28a745',
        screen: 'SmsTracking',
      },
    ],
  },
]);

export const InfosMenuScreen = menuScreen('Infos', [
  {
    items: [
      { label: 'Subscription', desc: 'Subscription details', glyph: 59259, color: '#4d4d4d', screen: 'Subscription' },
      { label: 'Order an Installation', desc: 'Add a vehicle to the fleet', glyph: 58979, color: '#0099cc' },
      { label: 'Deactivated Vehicles', desc: 'Out of service vehicles', glyph: 59059, color: '#4d4d4d' },
      { label: 'Data Period', desc: 'Available history by vehicle', glyph: 58976, color: '#ff9900' },
      { label: 'Documents to Download', desc: 'Manuals and documentation', glyph: 59060, color: '#663300' },
    ],
  },
]);

export const HelpMenuScreen = menuScreen('Help', [
  {
    items: [
      { label: 'Write to us', desc: 'Send a message to support', glyph: 58946, color: '#339999' },
      { label: 'Messenger', desc: 'Live chat with support', glyph: 59360, color: '#00a1f1' },
      { label: 'Demo Videos', desc: 'Platform video tutorials', glyph: 58976, color: '#cc0000' },
      { label: 'User Guide', desc: 'Complete documentation', glyph: 59353, color: '#4d4d4d' },
      { label: 'Service Log', desc: 'Service history log', glyph: 59053, color: '#4CAF50' },
    ],
  },
]);

export const DiagnosticMenuScreen = menuScreen('Diagnostic', [
  {
    items: [
      { label: 'FMS Summary', desc: 'Vehicle FMS data summary', glyph: 59075, color: '#ff01c0' },
      { label: 'FMS Log', desc: 'Detailed FMS history', glyph: 59078, color: '#ff01c0' },
      { label: 'CAN Bus Data', desc: 'Raw CAN bus data', glyph: 59078, color: '#e100ff' },
      { label: 'FMS Performance', desc: 'Engine performance analysis', glyph: 59335, color: '#4d4d4d' },
    ],
  },
]);
