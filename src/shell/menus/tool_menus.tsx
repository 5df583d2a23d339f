import { navigate } from '@/core/navigation/navigation';
import { TONES } from '@/core/theme/tones';
import { menuScreen } from '@/kit/menu/menu_screen';

export const SettingsMenuScreen = menuScreen('Settings', [
  {
    items: [
      {
        label: 'Vehicles and Groups',
        desc: 'Vehicles, groups and parameters management',
        glyph: 'vehicle_setting',
        color: '#495057',
        screen: 'VehiclesGroups',
      },
      {
        label: 'Security rules',
        desc: 'Alerts, overspeed, geozones, idling',
        glyph: 'problems_alert',
        color: '#dc3545',
        screen: 'SecurityRules',
      },
      {
        label: 'Interface',
        desc: 'Display, language, time zone',
        glyph: 'screen2',
        color: '#6f42c1',
        action: () => navigate('SettingsDisplay', { tab: 'display' }),
      },
      {
        label: 'Sub-users',
        desc: 'Manage access and permissions',
        glyph: 'eye3',
        color: '#17a2b8',
        screen: 'SubUsers',
      },
      {
        label: 'User account',
        desc: 'Profile, company, contact info',
        glyph: 'mute',
        color: '#007bff',
        screen: 'SettingsDisplay',
      },
      {
        label: 'Password',
        desc: 'Change password',
        glyph: 'key',
        color: '#fd7e14',
        action: () => navigate('SettingsDisplay', { tab: 'security' }),
      },
      {
        label: 'Notifications',
        desc: 'Configure alerts by type',
        glyph: 'school_bell',
        color: TONES.amber,
        screen: 'NotificationSettings',
      },
      {
        label: 'Subscription',
        desc: 'Expiration and renewal',
        glyph: 'credit',
        color: TONES.darkGreen,
        screen: 'Subscription',
      },
    ],
  },
]);

export const ToolsMenuScreen = menuScreen('Tools', [
  {
    items: [
      { label: 'Draw Geozones', desc: 'Create zones on the map', glyph: 'zone_delay', color: '#fd7e14' },
      { label: 'Draw Routes', desc: 'Trace itineraries', glyph: 'zone_trips', color: '#007bff' },
      {
        label: 'Capture WayPoints',
        desc: 'Add points of interest',
        glyph: 'analysisanalyticsbarbusinesschartchartscompe',
        color: '#f9ae3d',
      },
      {
        label: 'Edit Geozones',
        desc: 'Modify existing zones',
        glyph: 'browsercommunicationconnectiondevelopmentearth',
        color: '#17a2b8',
        screen: 'Geozones',
      },
      {
        label: 'Fuel Profiles',
        desc: 'Configure fuel sensors',
        glyph: 'target',
        color: '#f5b80c',
        screen: 'FuelProfiles',
      },
      {
        label: 'Server monitoring',
        desc: 'Connection rate and KPIs',
        glyph: 'signal',
        color: '#dc3545',
        screen: 'ServerMonitoring',
      },
      {
        label: 'WebSocket Debug',
        desc: 'Real-time WS stream diagnostics',
        glyph: 'connection',
        color: '#0ea5e9',
        screen: 'WsDebug',
      },
      { label: 'AI Assistant', desc: '24/7 AI chatbot help', glyph: 'chat', color: '#7c3aed', screen: 'Chatbot' },
      {
        label: 'Edit WayPoints',
        desc: 'Modify points of interest',
        glyph: 'edit_poi',
        color: '#6f42c1',
        screen: 'Waypoints',
      },
      {
        label: 'Edit Routes',
        desc: 'Modify itineraries',
        glyph: 'addressaddressbookcallcommentcommunicationco',
        color: '#007bff',
      },
      { label: 'Personal Maps', desc: 'Import KML maps', glyph: 'marker_add', color: '#28a745' },
      { label: 'Import Google KML', desc: 'Import KML files', glyph: 'import_maps', color: '#495057' },
      {
        label: 'World Cities',
        desc: 'Search cities',
        glyph: 'bloggingbubblechatchatbubblechattingcomment',
        color: '#0056b3',
      },
    ],
  },
]);

export const CommunicationMenuScreen = menuScreen('Communication', [
  {
    items: [
      { label: 'Chat', desc: 'Real-time messaging', glyph: 'bubbles', color: '#3498db', screen: 'ChatList' },
      {
        label: 'Send SMS',
        desc: 'One-shot SMS to a number',
        glyph: 'xsms',
        color: TONES.darkGreen,
        screen: 'SmsCompose',
      },
      {
        label: 'SMS Templates',
        desc: 'Saved message bodies',
        glyph: 'bubble',
        color: '#f5b80c',
        screen: 'SmsTemplates',
      },
      {
        label: 'SMS Campaigns',
        desc: 'Bulk send with tracking',
        glyph: 'alarm_sms',
        color: '#c0392b',
        screen: 'SmsCampaigns',
      },
    ],
  },
]);
