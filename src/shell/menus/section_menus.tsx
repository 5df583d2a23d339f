import { TONES } from '@/core/theme/tones';
import { menuScreen } from '@/kit/menu/menu_screen';

export const DriversMenuScreen = menuScreen('Drivers¦in a menu', [
  {
    title: 'Activities',
    items: [
      {
        label: 'Drivers Daily Activity',
        glyph: 'appointmentcalendarplanschedule',
        color: '#4d4d4d',
        report: 'DriversActivityDaily',
      },
      {
        label: 'Drivers Activity Summary',
        glyph: 'audience_growth',
        color: '#4d4d4d',
        report: 'DriversActivitySummary',
      },
      { label: 'Drivers Last Location', glyph: 'exploreeyeviewzoom', color: '#4d4d4d', report: 'DriversLocation' },
    ],
  },
  {
    title: 'Evaluation',
    items: [
      { label: 'Drivers Scores', glyph: 'analyticschartchartsstatistics', color: '#f5b80c', report: 'DriversScores' },
      { label: 'Drivers Scores Summary', glyph: 'pie', color: '#f5b80c', report: 'DriversScoresSummary' },
      {
        label: 'Driving Score Bulletin',
        glyph: 'mreport',
        color: '#f5b80c',
        report: 'DrivingScoreBulletin',
      },
      { label: 'Drivers Report Card', glyph: 'performance', color: '#f5b80c', report: 'DriversReportCard' },
      {
        label: 'Drivers Bulletin',
        glyph: 'checklistclipboardfilenotebook',
        color: '#f5b80c',
        report: 'DriversBulletin',
      },
      { label: 'Drivers Comparison', glyph: 'chart_line', color: '#f5b80c', report: 'DriversComparaison' },
      { label: 'Drivers Badges', glyph: 'vcard', color: '#f24dab', report: 'DriversBadge' },
    ],
  },
  {
    title: 'Alerts',
    items: [
      {
        label: 'Drivers Alarms Summary',
        glyph: 'guardprotectionsecurityshield',
        color: '#ee6513',
        report: 'DriversAlarmsSummary',
      },
      {
        label: 'Drivers Alarms Log',
        glyph: 'attentionblacklisterrorproblemwarning',
        color: '#ee6513',
        report: 'DriversAlarmsDetails',
      },
    ],
  },
  {
    title: 'Configuration',
    items: [
      { label: 'Drivers List', glyph: 'handdrawn-book', color: '#006699', screen: 'DriversList' },
      { label: 'Driver groups', glyph: 'users1', color: TONES.darkGreen, screen: 'DriverGroups' },
      { label: 'Rating Rules', glyph: 'car_eval', color: '#c0392b', screen: 'DriverScoreSettings' },
    ],
  },
]);

export const FuelMenuScreen = menuScreen('Fuel', [
  {
    items: [
      {
        label: 'Fuel Dashboard',
        desc: 'Fleet consumption overview',
        glyph: 'fms_dashboard',
        color: TONES.darkGreen,
        screen: 'FuelDashboard',
      },
      {
        label: 'Fuel alerts',
        desc: 'Refills, losses, theft',
        glyph: 'school_bell',
        color: '#c0392b',
        screen: 'FuelAlerts',
      },
      {
        label: 'Fuel summary',
        desc: 'Consumption per vehicle',
        glyph: 'tnv_square_logo_full .path4',
        color: '#4d4d4d',
        screen: 'FuelSummary',
      },
      { label: 'Tank graph', desc: 'Tank level over time', glyph: 'target', color: '#2566b8', screen: 'TankGraph' },
      {
        label: 'Tank profile',
        desc: 'Detailed tank curve',
        glyph: 'fuel_graph',
        color: '#009999',
        screen: 'TankCurve',
      },
      {
        label: 'Fuel log',
        desc: 'Refill history and consumption',
        glyph: 'fuelpump',
        color: '#4d4d4d',
        screen: 'FuelLog',
      },
      {
        label: 'Consumption graphs',
        desc: 'Comparative consumption',
        glyph: 'funnel',
        color: '#2566b8',
        screen: 'FuelCharts',
      },
      {
        label: 'Fuel profiles',
        desc: 'Tank models catalog',
        glyph: 'bubble2',
        color: TONES.darkGreen,
        screen: 'FuelProfiles',
      },
    ],
  },
]);

export const MaintenanceMenuScreen = menuScreen('Maintenance', [
  {
    items: [
      {
        label: 'Maintenance Reminders',
        desc: 'Planned service calendar',
        glyph: 'shield1',
        color: '#F54740',
        screen: 'Calendar',
      },
      { label: 'Service Report', desc: 'Service history', glyph: 'gaugefms', color: '#4d4d4d' },
    ],
  },
]);

export const MessagingMenuScreen = menuScreen('Messaging', [
  {
    items: [
      { label: 'Chat', desc: 'Real-time messaging', glyph: 'bubbles', color: '#3498db', screen: 'ChatList' },
      {
        label: 'Mailing lists',
        desc: 'Recipient groups used by reports and alerts',
        glyph: 'ellipsis',
        color: '#495057',
        screen: 'MailingLists',
      },
      {
        label: 'Reports by email',
        desc: 'Reports generated and sent on a schedule',
        glyph: 'mail_report',
        color: '#17a2b8',
        screen: 'MailReports',
      },
      {
        label: 'Broadcast messages',
        desc: 'Announcements sent by the platform',
        glyph: 'pop_message',
        color: '#007bff',
        screen: 'PopMessages',
      },
      {
        label: 'Send SMS',
        desc: 'Direct SMS to a number or to a driver',
        glyph: 'send_sms',
        color: '#fd7e14',
        screen: 'SendSms',
      },
      {
        label: 'SMS alerts',
        desc: 'Warn by SMS or email when an alarm fires',
        glyph: 'xsms2',
        color: '#dc3545',
        screen: 'SmsAlerts',
      },
      {
        label: 'SMS tracking',
        desc: 'Numbers allowed to query the fleet by SMS',
        glyph: 'sms_tracking',
        color: '#28a745',
        screen: 'SmsTracking',
      },
    ],
  },
]);

export const InfosMenuScreen = menuScreen('Infos', [
  {
    items: [
      {
        label: 'Subscription',
        desc: 'Subscription details',
        glyph: 'credit',
        color: '#4d4d4d',
        screen: 'Subscription',
      },
      { label: 'Order an Installation', desc: 'Add a vehicle to the fleet', glyph: 'install', color: '#0099cc' },
      { label: 'Deactivated Vehicles', desc: 'Out of service vehicles', glyph: 'disabled_car', color: '#4d4d4d' },
      { label: 'Data Period', desc: 'Available history by vehicle', glyph: 'data_period', color: '#ff9900' },
      { label: 'Documents to Download', desc: 'Manuals and documentation', glyph: 'doc_download', color: '#663300' },
    ],
  },
]);

export const HelpMenuScreen = menuScreen('Help', [
  {
    items: [
      { label: 'Write to us', desc: 'Send a message to support', glyph: 'mail', color: '#339999' },
      { label: 'Messenger', desc: 'Live chat with support', glyph: 'chat', color: '#00a1f1' },
      { label: 'Demo Videos', desc: 'Platform video tutorials', glyph: 'video', color: '#cc0000' },
      { label: 'User Guide', desc: 'Complete documentation', glyph: 'book', color: '#4d4d4d' },
      { label: 'Service Log', desc: 'Service history log', glyph: 'history', color: '#4CAF50' },
    ],
  },
]);

export const DiagnosticMenuScreen = menuScreen('Diagnostic', [
  {
    items: [
      { label: 'FMS Summary', desc: 'Vehicle FMS data summary', glyph: 'fms_summary', color: '#ff01c0' },
      { label: 'FMS Log', desc: 'Detailed FMS history', glyph: 'performance', color: '#ff01c0' },
      { label: 'CAN Bus Data', desc: 'Raw CAN bus data', glyph: 'mfms', color: '#e100ff' },
      { label: 'FMS Performance', desc: 'Engine performance analysis', glyph: 'gaugedash', color: '#4d4d4d' },
    ],
  },
]);
