/*
 * Builds the profiles that a world begins with. The seeds are short rows of text; `makeProfiles`
 * finds the device type by the model, and takes the category of every setting from the catalogue
 * for that model. Each call makes new objects, so whoever holds the result may change it in place.
 * A seed that names a setting its model lacks throws as soon as the profiles are made.
 */
import { OWNER, PARTNER } from '../../world/accounts';
import { settingsOf } from './catalog';
import { DEVICE_TYPES } from './device_types';

export interface ProfileItem {
  id: number;
  /**
   * Stands once in a profile: adding it a second time is refused.
   */
  settingid: string;
  settingvalue: string;
  category: string;
  description: string;
  sort_order: number;
  is_required: number;
}

export interface Profile {
  id: number;
  /**
   * Id of the account that owns the profile; 0 marks those of the platform.
   */
  userid: number;
  /** Of the platform: everybody has it. */
  is_global: boolean;
  name: string;
  description: string;
  dev_type: string;
  device_model: string;
  config_format: string;
  is_default: number;
  is_active: number;
  items: ProfileItem[];
}

type Seed = readonly [userid: number, model: string, name: string, description: string, values: string, flags?: string];

/** Values as "SETTING=value", separated by ";"; flags: "d" for a default profile, "x" for one that is switched off. */
const SEEDS: readonly Seed[] = [
  [
    0,
    'TX-12',
    'Standard',
    'For cars and vans',
    'TRK_MOVING=60;TRK_PARKED=30;ALR_POWER=on;IO_IGNITION=wire;SYS_SLEEP=light',
    'd',
  ],
  [0, 'TX-12', 'Little data', 'For prepaid SIM cards', 'TRK_MOVING=300;TRK_PARKED=120;SYS_SLEEP=deep;SRV_PROTOCOL=UDP'],
  [
    0,
    'TX-40 CAN',
    'Standard trucks',
    '',
    'TRK_MOVING=60;ALR_TOWING=on;CAN_SPEED=250 kbit/s;CAN_LISTEN=on;CAN_ODOMETER=dashboard;FUEL_SOURCE=analogue',
    'd',
  ],
  [0, 'DV-2', 'Road camera', 'Two cameras', 'VID_RESOLUTION=720p;VID_RATE=15;ADAS_COLLISION=on;AUD_RECORD=off', 'd'],
  [
    0,
    'DV-4',
    'Road and driver',
    'Four cameras',
    'VID_RESOLUTION=720p;VID_BEFORE=10;VID_AFTER=15;ADAS_COLLISION=on;ADAS_LANE=on;DMS_FATIGUE=on;DMS_PHONE=on',
    'd',
  ],
  [0, 'PT-3', 'Company cars', '', 'TRK_MOVING=120;OBD_FAULTS=on;OBD_UNPLUGGED=on', 'd'],
  [
    OWNER,
    'TX-12',
    'City taxis',
    'Short intervals and sharp corners, so that a fare can be checked. Harsh driving is reported early.',
    'TRK_MOVING=15;TRK_ANGLE=15;TRK_PARKED=10;SAF_BRAKING=0.3;SAF_CORNERING=0.35;ALR_SPEED=90;ALR_IDLE=15;IO_INPUT1=SOS;NET_APN=fleet.lagune',
  ],
  [
    OWNER,
    'TX-40 CAN',
    'Trucks, fuel watched',
    'Sudden losses at once',
    'FUEL_SOURCE=serial probe;FUEL_DROP=8;CAN_SPEED=250 kbit/s;ALR_TOWING=on;TRK_MOVING=60',
  ],
  [OWNER, 'DV-4', 'Night shift', 'To be filled in', ''],
  [OWNER, 'PT-3', 'Managers’ cars 2024', 'Replaced by the platform’s own', 'TRK_MOVING=600;ALR_SPEED=0', 'x'],
  [
    PARTNER,
    'TX-12',
    'New clients',
    'What our installers begin with',
    'TRK_MOVING=60;ALR_POWER=on;ALR_TOWING=on;NET_APN=m2m.baobab',
    'd',
  ],
  [PARTNER, 'TX-40 CAN', 'Haulage', '', 'TRK_MOVING=120;TRK_DISTANCE=2000;CAN_ODOMETER=dashboard'],
];

/**
 * Ids follow the order of the seeds, beginning at 1, so a row put in the middle shifts the ids of
 * all that come after it.
 */
export const makeProfiles = (): Profile[] =>
  SEEDS.map(([userid, model, name, description, values, flags = ''], index) => {
    // Without the cast `includes` would take only the literal names of the tuple, not just any
    // string.
    const type = DEVICE_TYPES.find(({ models }) => (models as readonly string[]).includes(model));
    const catalog = settingsOf(model);
    const id = index + 1;
    // Items are numbered from a hundred times the profile's id: the fourth item of profile 2 gets
    // 203. With more than a hundred items the ids would run into those of the next profile. Empty
    // pieces of the text are dropped, so a seed without values gives a profile without items.
    return {
      id,
      userid,
      is_global: !userid,
      name,
      description,
      device_model: model,
      dev_type: type?.code ?? '',
      config_format: type?.config_format ?? 'keyvalue',
      is_default: Number(flags === 'd'),
      is_active: Number(flags !== 'x'),
      items: values
        .split(';')
        .filter(Boolean)
        .map((pair, place) => {
          // Only the first two parts count, so a value must not contain "=" itself, nor ";", which
          // parts the pairs.
          const [settingid = '', settingvalue = ''] = pair.split('=');
          const category = catalog.find((setting) => setting.settingid === settingid)?.category;
          // Stops at a mistyped setting or one of another model, which would otherwise become an
          // item without a category.
          if (!category) throw new Error(`The profile "${name}" sets "${settingid}", which the ${model} lacks.`);
          return {
            id: id * 100 + place,
            settingid,
            settingvalue,
            category,
            description: '',
            sort_order: place,
            is_required: Number(settingid === 'NET_APN'),
          };
        }),
    };
  });
