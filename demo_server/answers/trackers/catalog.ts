/** What each model of tracker can be set to. */
import type { Answers } from '../../context';

/**
 * One setting as a model offers it. The optional fields depend on the kind: a number has a range
 * and a unit, a choice has its options.
 */
interface Setting {
  /**
   * Unique within a model, as each part of the catalog uses prefixes of its own.
   */
  settingid: string;
  name: string;
  value_type: 'number' | 'text' | 'choice';
  /**
   * Text for each kind of value, so a number such as 0.35 is kept as '0.35'.
   */
  default_value: string;
  description: string;
  unit?: string;
  min_value?: number;
  max_value?: number;
  /**
   * The allowed values in one string, separated by '|'; an option must therefore not contain that
   * sign.
   */
  value_options?: string;
  /**
   * 1 for a value that the tracker reports itself; left out otherwise.
   */
  is_readonly?: number;
}

/**
 * A setting as the list hands it out, with its category and its place within the model.
 */
export interface CatalogSetting extends Setting {
  id: number;
  category: string;
}

/**
 * Also the base of the firmware entry, which spreads the result and adds the read-only mark.
 */
const text = (settingid: string, name: string, default_value: string, description: string): Setting => ({
  settingid,
  name,
  value_type: 'text',
  default_value,
  description,
});

/**
 * The first option is the default, so the order of the options has a meaning: 'off|on' starts
 * switched off, 'on|off' starts switched on. Splitting yields at least one part, so the empty
 * fallback is there for the type.
 */
const choice = (settingid: string, name: string, options: string, description: string): Setting => ({
  settingid,
  name,
  value_type: 'choice',
  value_options: options,
  description,
  default_value: options.split('|')[0] ?? '',
});

/**
 * The range comes as lowest, highest and unit, with an empty unit for plain counts such as a port.
 * Nothing checks that the default lies within the range, so keep to that when adding one.
 */
const amount = (
  settingid: string,
  name: string,
  default_value: number,
  [min_value, max_value, unit]: readonly [number, number, string],
  description: string,
): Setting => ({
  settingid,
  name,
  value_type: 'number',
  default_value: String(default_value),
  description,
  min_value,
  max_value,
  unit,
});

/**
 * From category to its settings. The order of the categories and of the settings in them carries
 * through to the ids.
 */
type Catalog = Readonly<Record<string, readonly Setting[]>>;

/**
 * Part of each model below and placed first there, so its 21 settings have the ids 1 to 21
 * whatever the model. A setting added here moves the ids of those that follow it in all models.
 */
const COMMON: Catalog = {
  network: [
    text('NET_APN', 'Access point', '', 'Access point name of the SIM card.'),
    text('NET_USER', 'APN user', '', 'Most networks need none.'),
    choice('NET_ROAMING', 'Roaming', 'off|on', 'Whether data may be used abroad.'),
    amount('NET_RETRY', 'Reconnect after', 60, [10, 3600, 's'], 'Pause after a lost connection.'),
  ],
  server: [
    text('SRV_HOST', 'Server address', 'gprs.fleet.example', 'Where the tracker reports to.'),
    amount('SRV_PORT', 'Server port', 5010, [1, 65535, ''], 'Port of the listener for this type.'),
    choice('SRV_PROTOCOL', 'Protocol', 'TCP|UDP', 'UDP uses less data, TCP loses nothing.'),
    text('SRV_BACKUP', 'Second server', '', 'Taken while the first one does not answer.'),
  ],
  tracking: [
    amount('TRK_MOVING', 'Interval while moving', 60, [1, 3600, 's'], 'Time between two reports on the road.'),
    amount('TRK_PARKED', 'Interval while parked', 30, [1, 1440, 'min'], 'Time between two reports at rest.'),
    amount('TRK_DISTANCE', 'Distance between reports', 0, [0, 10000, 'm'], '0 reports by time alone.'),
    amount('TRK_ANGLE', 'Turn that is reported', 30, [5, 180, '°'], 'Keeps the corners on the map.'),
    amount('TRK_BUFFER', 'Stored positions', 10000, [0, 50000, ''], 'Kept while there is no network.'),
  ],
  alerts: [
    amount('ALR_SPEED', 'Speed limit', 0, [0, 200, 'km/h'], '0 for none.'),
    amount('ALR_IDLE', 'Idling', 10, [0, 120, 'min'], 'Engine on without moving.'),
    choice('ALR_TOWING', 'Towing alert', 'off|on', 'Moves while the ignition is off.'),
    choice('ALR_POWER', 'Power cut alert', 'on|off', 'The vehicle battery was taken off.'),
  ],
  system: [
    choice('SYS_SLEEP', 'Sleep mode', 'light|deep|off', 'A deep sleep spares the battery, and wakes slowly.'),
    amount('SYS_SLEEP_AFTER', 'Sleep after', 15, [1, 240, 'min'], 'Time at rest before it sleeps.'),
    choice('SYS_TIMEZONE', 'Time zone', 'UTC|UTC+1|UTC+2', 'Of the times in its own log.'),
    { ...text('SYS_FIRMWARE', 'Firmware', '', 'Told by the tracker itself.'), is_readonly: 1 },
  ],
};

/**
 * Its 11 settings follow the common ones as ids 22 to 32, for both models that include it.
 */
const WIRED: Catalog = {
  io: [
    choice('IO_IGNITION', 'Ignition source', 'wire|voltage|movement', 'How it knows that the engine runs.'),
    choice('IO_INPUT1', 'Input 1', 'unused|SOS|door|PTO', 'What is wired to the first input.'),
    choice('IO_INPUT2', 'Input 2', 'unused|SOS|door|PTO', 'What is wired to the second input.'),
    choice('IO_OUTPUT1', 'Output 1', 'immobiliser|buzzer|unused', 'What the first output switches.'),
  ],
  safety: [
    choice('SAF_IMMO_SPEED', 'Cut the engine', 'at rest|below 20 km/h', 'When a command to cut it is carried out.'),
    amount('SAF_BRAKING', 'Harsh braking', 0.35, [0.1, 1, 'g'], 'From here on an event is reported.'),
    amount('SAF_ACCELERATION', 'Harsh acceleration', 0.3, [0.1, 1, 'g'], 'From here on an event is reported.'),
    amount('SAF_CORNERING', 'Harsh cornering', 0.4, [0.1, 1, 'g'], 'From here on an event is reported.'),
  ],
  fuel: [
    choice('FUEL_SOURCE', 'Fuel level', 'none|analogue|serial probe', 'Where the level is read.'),
    amount('FUEL_SMOOTHING', 'Smoothing', 30, [0, 600, 's'], 'Evens out what sloshes.'),
    amount('FUEL_DROP', 'Sudden loss', 10, [1, 100, 'L'], 'Reported at once.'),
  ],
};

/**
 * Shares the category obd with the part for the socket below. No model includes both; one that did
 * would show the settings of both under the same category.
 */
const BUS: Catalog = {
  obd: [
    choice('CAN_SPEED', 'Bus speed', '250 kbit/s|500 kbit/s', 'Most trucks use 250 kbit/s.'),
    choice('CAN_LISTEN', 'Listen only', 'on|off', 'Sends nothing onto the vehicle’s bus.'),
    amount('CAN_INTERVAL', 'Reading interval', 10, [1, 600, 's'], 'Revolutions, fuel, odometer and temperature.'),
    choice('CAN_ODOMETER', 'Odometer', 'dashboard|GPS', 'Which one is reported.'),
  ],
};

/**
 * Its ids start at 22, right after the common ones, so the same id stands for something else than
 * in a wired model.
 */
const SOCKET: Catalog = {
  obd: [
    choice('OBD_PROTOCOL', 'Protocol', 'automatic|ISO 15765|ISO 9141', 'How the vehicle is asked.'),
    amount('OBD_INTERVAL', 'Reading interval', 30, [5, 600, 's'], 'Each reading wakes the vehicle’s computer.'),
    choice('OBD_FAULTS', 'Fault codes', 'on|off', 'Reports what lights the warning lamp.'),
    choice('OBD_UNPLUGGED', 'Unplugged alert', 'on|off', 'Sent from its own battery.'),
  ],
};

/**
 * Shared by the three models that take it, so a change here applies to all of them alike.
 */
const CAMERAS: Catalog = {
  video: [
    choice('VID_RESOLUTION', 'Resolution', '720p|1080p|CIF', 'Of what is recorded.'),
    amount('VID_RATE', 'Frames', 15, [1, 30, '/s'], 'Of what is recorded.'),
    choice('VID_STREAM', 'Live quality', 'low|medium|high', 'A higher one uses more data.'),
    amount('VID_BEFORE', 'Before an event', 10, [0, 60, 's'], 'Kept in its clip.'),
    amount('VID_AFTER', 'After an event', 10, [0, 120, 's'], 'Kept in its clip.'),
    choice('VID_OVERWRITE', 'When the card is full', 'overwrite|stop', 'Locked clips always stay.'),
  ],
  audio: [
    choice('AUD_RECORD', 'Record sound', 'off|on', 'Tell the driver before you switch it on.'),
    amount('AUD_VOLUME', 'Speaker volume', 70, [0, 100, '%'], 'Of spoken warnings.'),
  ],
  adas: [
    choice('ADAS_COLLISION', 'Forward collision', 'on|off', 'Warns when the distance closes fast.'),
    choice('ADAS_LANE', 'Lane departure', 'on|off', 'Without an indicator.'),
    amount('ADAS_FROM', 'Warns from', 30, [0, 120, 'km/h'], 'Below it the road is watched, but nothing said.'),
  ],
  dms: [
    choice('DMS_FATIGUE', 'Closed eyes', 'on|off', 'Watches the driver’s face.'),
    choice('DMS_PHONE', 'Phone at the wheel', 'on|off', 'Watches the driver’s hands.'),
    choice('DMS_SMOKING', 'Smoking', 'off|on', 'Watches the driver’s hands.'),
  ],
};

/**
 * The parts a model is put together from, in the order in which they are numbered. A new part
 * belongs at the end, or the ids of the later ones shift. A model that is not listed has no
 * settings.
 */
const BY_MODEL: Readonly<Record<string, readonly Catalog[]>> = {
  'TX-12': [COMMON, WIRED],
  'TX-40 CAN': [COMMON, WIRED, BUS],
  'DV-2': [COMMON, CAMERAS],
  'DV-4': [COMMON, CAMERAS],
  'DV-8': [COMMON, CAMERAS],
  'PT-3': [COMMON, SOCKET],
};

/**
 * The categories of all models together, each once and in alphabetical order: network occurs in
 * each model but appears a single time.
 */
export const CATEGORIES = [...new Set(Object.values(BY_MODEL).flat().flatMap(Object.keys))].sort();

/**
 * Flattens parts, categories and settings in their written order and numbers the result from 1.
 * For 'TX-40 CAN' the 21 common settings come first, then 11 wired ones, so CAN_SPEED gets 33. An
 * id therefore means something only together with its model, while the settingid stays the same
 * across models. An unknown model gives an empty list.
 */
export const settingsOf = (model: string): CatalogSetting[] =>
  (BY_MODEL[model] ?? [])
    .flatMap((part) => Object.entries(part))
    .flatMap(([category, settings]) => settings.map((setting) => ({ ...setting, category })))
    .map((setting, index) => ({ id: index + 1, ...setting }));

/**
 * Filters after the numbering, so a setting keeps its id whether or not a category or query
 * narrows the list.
 */
export const answers: Answers = {
  'plug/DeviceSettingsCatalog/list': ({ params }) => {
    // Matched against name and settingid together, regardless of case: 'trk' finds the five
    // tracking settings by their ids. An empty query keeps everything.
    const wanted = (params.query ?? '').toLowerCase();
    const rows = settingsOf(params.device_model ?? '')
      .filter(({ category }) => !params.category || category === params.category)
      .filter(({ name, settingid }) => `${name} ${settingid}`.toLowerCase().includes(wanted));
    // The total is counted before the cut, so it may exceed the number of rows returned. A limit
    // that is missing, 0 or no number means 500.
    return { totalCount: rows.length, rows: rows.slice(0, Number(params.limit) || 500) };
  },
};
