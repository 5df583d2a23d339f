import { menuScreen } from '@/kit/menu/menu_screen';

import { DEV_ACCENT, DEV_COLORS, DEV_GLYPHS } from '../kit';

/** What may be changed there, each screen decides itself. */
export const DevicesMenuScreen = menuScreen(
  'Devices',
  [
    {
      items: [
        {
          label: 'Fleet',
          desc: 'Every vehicle of the accounts you manage',
          glyph: DEV_GLYPHS.vehicle,
          color: DEV_ACCENT,
          screen: 'PluginVehicles',
        },
        {
          label: 'Device Profiles',
          desc: 'Configuration profiles pushed to the hardware',
          glyph: DEV_GLYPHS.profile,
          color: DEV_COLORS.profile,
          screen: 'DeviceProfiles',
        },
        {
          label: 'Diagnostic case',
          desc: 'Live data, actuator tests, terminal and camera',
          glyph: DEV_GLYPHS.diagnostic,
          color: DEV_COLORS.diagnostic,
          screen: 'DiagnosticPicker',
        },
      ],
    },
  ],
  'DevicesMenu',
);
