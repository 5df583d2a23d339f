/*
 * Describes the IoT menu as plain data and hands it to the shared `MenuScreen`. The entries fall
 * into three sections, for connected objects, fuel and field work, and each pairs its texts, glyph
 * and colour with the name of a screen. Nothing is loaded or decided here, so adding or moving an
 * entry means editing the table alone. The scope bar on top is the one that the fuel log also
 * shows.
 */
import type { MenuSection } from '@/kit/menu/menu_entry';
import { MenuScreen } from '@/kit/menu/menu_screen';

import { IOT_ACCENT, IOT_COLORS, IOT_GLYPHS } from '../kit';
import { IotScopeBar } from '../shared/scope_bar';

/**
 * Glyphs and colours repeat between entries (the catalogue glyph stands in two sections), so only
 * `screen` tells entries apart. It is a plain string that has to match a screen's name exactly:
 * `IotFuelProfiles`, for one, is also what the fuel profiles page gives to `makeFav`, and the two
 * are written out separately. The table stands outside the component, so every render passes the
 * same array.
 */
const SECTIONS: readonly MenuSection[] = [
  {
    title: 'Connected objects',
    items: [
      {
        label: 'Connected objects',
        desc: 'Accessories fitted on the vehicles',
        glyph: IOT_GLYPHS.object,
        color: IOT_ACCENT,
        screen: 'IotObjects',
      },
      {
        label: 'Accessory installation',
        desc: 'What this tracker can carry, and pose one',
        glyph: IOT_GLYPHS.sim,
        color: IOT_COLORS.simulated,
        screen: 'IotAccessoryInstall',
      },
      {
        label: 'Accessory catalog',
        desc: 'Known models and what they can do',
        glyph: IOT_GLYPHS.catalog,
        color: IOT_COLORS.blue,
        screen: 'IotCatalog',
      },
      {
        label: 'Automation rules',
        desc: 'React to an event without a human',
        glyph: IOT_GLYPHS.rule,
        color: IOT_COLORS.violet,
        screen: 'IotRules',
      },
      {
        label: 'Live events',
        desc: 'What the accessories are reporting',
        glyph: IOT_GLYPHS.event,
        color: IOT_COLORS.orange,
        screen: 'IotEvents',
      },
      {
        label: 'Rule journal',
        desc: 'What the rules actually did',
        glyph: IOT_GLYPHS.journal,
        color: IOT_COLORS.plain,
        screen: 'IotJournal',
      },
    ],
  },
  {
    title: 'Fuel',
    items: [
      {
        label: 'Fuel dashboard',
        desc: 'Consumption, events and fuel alerts',
        glyph: IOT_GLYPHS.fuel,
        color: IOT_COLORS.fuel,
        screen: 'Fuel',
      },
      {
        label: 'Fleet status',
        desc: 'Level, profile and thresholds of every vehicle',
        glyph: IOT_GLYPHS.vehicle,
        color: IOT_COLORS.orange,
        screen: 'IotFleetStatus',
      },
      {
        label: 'Vehicle config',
        desc: 'Profiles, sources, smoothing, thresholds, alerts',
        glyph: IOT_GLYPHS.setting,
        color: IOT_COLORS.blue,
        screen: 'IotVehicleConfig',
      },
      {
        label: 'Fuel profiles',
        desc: 'Vehicle, tank and sensor catalogues',
        glyph: IOT_GLYPHS.catalog,
        color: IOT_COLORS.violet,
        screen: 'IotFuelProfiles',
      },
      {
        label: 'Tank calibration',
        desc: 'Turn a raw reading into litres',
        glyph: IOT_GLYPHS.profile,
        color: IOT_ACCENT,
        screen: 'IotCalibration',
      },
    ],
  },
  {
    title: 'Field',
    items: [
      {
        label: 'Installer console',
        desc: 'Fit, configure and record — reserved for partners',
        glyph: IOT_GLYPHS.client,
        color: IOT_COLORS.sky,
        screen: 'IotInstaller',
      },
    ],
  },
];

/**
 * The title and the entries' texts are passed on as written, with no call to `t` here.
 */
export function IotMenuScreen() {
  return <MenuScreen title="IoT Manager" favourite="IotMenu" sections={SECTIONS} bar={<IotScopeBar />} />;
}
