import { menuScreen } from '@/kit/menu/menu_screen';

export const SettingsMenuScreen = menuScreen('Settings', [
  {
    items: [
      {
        label: 'Vehicles and Groups',
        desc: 'Vehicles, groups and parameters management',
        glyph: 59101,
        color: '#495057',
        screen: 'VehiclesGroups',
      },
      {
        label: 'Security rules',
        desc: 'Alerts, overspeed, geozones, idling',
        glyph: 59161,
        color: '#dc3545',
        screen: 'SecurityRules',
      },
      {
        label: 'Interface',
        desc: 'Display, language, time zone',
        glyph: 59312,
        color: '#6f42c1',
        screen: 'SettingsDisplay',
      },
      { label: 'Sub-users', desc: 'Manage access and permissions', glyph: 59369, color: '#17a2b8', screen: 'SubUsers' },
      {
        label: 'User account',
        desc: 'Profile, company, contact info',
        glyph: 59349,
        color: '#007bff',
        screen: 'SettingsDisplay',
      },
      { label: 'Password', desc: 'Change password', glyph: 59313, color: '#fd7e14', screen: 'SettingsDisplay' },
      {
        label: 'Notifications',
        desc: 'Configure alerts by type',
        glyph: 59365,
        color: '#f59e0b',
        screen: 'NotificationSettings',
      },
      { label: 'Subscription', desc: 'Expiration and renewal', glyph: 58975, color: '#16a34a', screen: 'Subscription' },
    ],
  },
]);

export const ToolsMenuScreen = menuScreen('Tools', [
  {
    items: [
      { label: 'Draw Geozones', desc: 'Create zones on the map', glyph: 59024, color: '#fd7e14' },
      { label: 'Draw Routes', desc: 'Trace itineraries', glyph: 59025, color: '#007bff' },
      { label: 'Capture WayPoints', desc: 'Add points of interest', glyph: 58963, color: '#f9ae3d' },
      { label: 'Edit Geozones', desc: 'Modify existing zones', glyph: 58915, color: '#17a2b8', screen: 'Geozones' },
      {
        label: 'Fuel Profiles',
        desc: 'Configure fuel sensors',
        glyph: 59186,
        color: '#f5b80c',
        screen: 'FuelProfiles',
      },
      {
        label: 'Server monitoring',
        desc: 'Connection rate and KPIs',
        glyph: 58998,
        color: '#dc3545',
        screen: 'ServerMonitoring',
      },
      {
        label: 'WebSocket Debug',
        desc: 'Real-time WS stream diagnostics',
        glyph: 59008,
        color: '#0ea5e9',
        screen: 'WsDebug',
      },
      { label: 'AI Assistant', desc: '24/7 AI chatbot help', glyph: 59360, color: '#7c3aed', screen: 'Chatbot' },
      {
        label: 'Edit WayPoints',
        desc: 'Modify points of interest',
        glyph: 58974,
        color: '#6f42c1',
        screen: 'Waypoints',
      },
      { label: 'Edit Routes', desc: 'Modify itineraries', glyph: 58960, color: '#007bff' },
      { label: 'Personal Maps', desc: 'Import KML maps', glyph: 59160, color: '#28a745' },
      { label: 'Import Google KML', desc: 'Import KML files', glyph: 59160, color: '#495057' },
      { label: 'World Cities', desc: 'Search cities', glyph: 58965, color: '#0056b3' },
    ],
  },
]);

export const CommunicationMenuScreen = menuScreen('Communication', [
  {
    items: [
      { label: 'Chat', desc: 'Real-time messaging', glyph: 59089, color: '#3498db', screen: 'ChatList' },
      { label: 'Send SMS', desc: 'One-shot SMS to a number', glyph: 59163, color: '#16a34a', screen: 'SmsCompose' },
      { label: 'SMS Templates', desc: 'Saved message bodies', glyph: 59088, color: '#f5b80c', screen: 'SmsTemplates' },
      {
        label: 'SMS Campaigns',
        desc: 'Bulk send with tracking',
        glyph: 59121,
        color: '#c0392b',
        screen: 'SmsCampaigns',
      },
    ],
  },
]);
