/** The settings of the platform's services, as they are when the demonstration begins. */
import { DEVICE_TYPES } from '../trackers/device_types';

/**
 * One setting as it is kept and edited. The config_key is its identity: saving, deleting and
 * seeding all find a setting by it without regard to the category, so it has to be unique among
 * all of them.
 */
export interface Setting {
  config_key: string;
  /**
   * Text whatever the data_type says: a price is kept as '12.5' and a list as its JSON text.
   */
  config_value: string;
  description: string;
  /**
   * Comes from the keys of SEEDS and LATER, or from the form when a setting is saved. The
   * categories answer derives its rows from this field, so a category exists only as long as some
   * setting names it.
   */
  category: string;
  /**
   * Selects the check in SHAPES when a value is saved.
   */
  data_type: string;
  /**
   * With 0, remove refuses to delete the setting. Seeds get it from their lock mark.
   */
  editable: 0 | 1;
  /**
   * A number here, so that sorting compares amounts; it leaves the server as text.
   */
  sort_order: number;
}

/**
 * Gives the last place of a Seed both its value and its type, so no other text compiles there.
 */
const LOCKED = 'locked';

/**
 * The type stands before the description here, while Setting has them the other way round. The
 * function settings takes the parts by their place, so a change of this order has to be made there
 * too. Without the lock a setting is editable.
 */
type Seed = readonly [key: string, value: string, type: string, description: string, lock?: typeof LOCKED];

/**
 * Made into text because a config_value is a string; it parses again as its type json demands.
 */
const RELAYS = JSON.stringify([
  { name: 'douala-1', host: 'relay1.platform.example', port: 8443, capacity: 400 },
  { name: 'douala-2', host: 'relay2.platform.example', port: 8443, capacity: 400 },
  { name: 'yaounde-1', host: 'relay3.platform.example', port: 8443, capacity: 150 },
]);

/**
 * Order matters, as the place of a seed, counted through all categories, becomes its sort_order.
 * The gateway ports are made from DEVICE_TYPES, with the code in small letters, so codes that
 * differ only in case would give the same key. A longer list of types also moves the settings of
 * all later categories.
 */
const SEEDS: Readonly<Record<string, readonly Seed[]>> = {
  video_streaming: [
    ['video_relays', RELAYS, 'json', 'Relays that cameras are sent to, the nearest first'],
    ['video_max_viewers', '4', 'integer', 'Viewers of one camera at a time'],
    ['video_idle_stop', '90', 'integer', 'Seconds without a viewer until the camera is told to stop'],
    ['video_low_bitrate', '1', 'boolean', 'Start with the small picture on mobile networks'],
    ['video_stun_server', 'stun:stun.platform.example:3478', 'string', 'For direct connections to a camera'],
  ],
  video: [
    ['video_keep_days', '30', 'integer', 'Jours de conservation des séquences enregistrées'],
    ['video_thumbnails', 'yes', 'boolean', 'Draw a small picture of each recording'],
  ],
  gateway: [
    ...DEVICE_TYPES.map(({ code, port, listener }): Seed => [
      `gw_${code.toLowerCase()}_port`,
      String(port),
      'integer',
      `Port of the ${listener}`,
      LOCKED,
    ]),
    ['gw_idle_timeout', '900', 'integer', 'Seconds of silence after which a tracker’s connection is closed'],
    ['gw_forward_unknown', '0', 'boolean', 'Keep the reports of trackers that no account has'],
  ],
  network: [
    ['public_address', '203.0.113.17', 'ip', 'Where trackers find the platform; changing it loses them all', LOCKED],
    ['backup_address', '203.0.113.18', 'ip', 'Second address that trackers are given'],
    ['web_site', 'https://fleet.platform.example', 'url', 'Named in letters and messages'],
    ['request_timeout', '30', 'integer', 'Seconds that a request to another service may take'],
  ],
  security: [
    ['login_attempts', '5', 'integer', 'Wrong passwords until an account must wait'],
    ['login_wait', '15', 'duration', 'Minutes that it waits then'],
    ['session_days', '30', 'integer', 'Days that a phone stays signed in'],
    ['engine_cut_max_speed', '20', 'number', 'No engine is cut above this speed, in km/h', LOCKED],
  ],
  email: [
    ['mail_sender', 'Alertes flotte <alertes@platform.example>', 'string', 'Sender of all alerts'],
    ['mail_per_hour', '1200', 'integer', 'Mails that the provider takes in an hour'],
    ['mail_footer', 'Service client : +237 690 00 00 01\nDu lundi au samedi, 8 h – 18 h', 'string', 'Below each mail'],
    ['mail_bcc', '', 'string', 'Gets a copy of everything; leave empty for nobody'],
  ],
  sms: [
    ['sms_sender', 'FLEET', 'string', 'Name that phones show'],
    ['sms_gateway', '1', 'integer', 'Gateway of the alerts, by its number in the hotline'],
    ['sms_unit_price', '12.5', 'number', 'Prix d’un SMS en FCFA'],
    ['sms_night_pause', 'on', 'boolean', 'Send no advertising from 21:00 to 7:00'],
  ],
  storage: [
    ['storage_server', 'https://media.platform.example', 'url', 'Where pictures and recordings lie'],
    ['storage_warning', '85', 'integer', 'Per cent of the disk at which the operator is warned'],
    ['history_months', '24', 'integer', 'Months that positions are kept', LOCKED],
  ],
  system: [
    ['maintenance_mode', 'false', 'boolean', 'Only the operator can sign in while this is on'],
    ['maintenance_message', '', 'string', 'Shown to everybody else meanwhile'],
    ['time_zone', 'Africa/Douala', 'string', 'Of reports whose account has none', LOCKED],
    ['report_workers', '6', 'integer', 'Reports that are computed at a time'],
  ],
  billing: [
    ['vat_rate', '19.25', 'number', 'TVA des factures, en pour cent'],
    ['reminder_days', '[7, 15, 30]', 'json', 'Days after which an unpaid invoice is called to mind'],
  ],
  general: [
    ['platform_name', 'Platform', 'string', 'Name in the browser’s title'],
    ['support_phone', '+237690000001', 'string', 'Numéro affiché dans l’application'],
    ['terms_page', '', 'url', 'Conditions that a new client accepts'],
  ],
};

/** What the server puts in when it is asked for its defaults, beside all that is there already. */
const LATER: Readonly<Record<string, readonly Seed[]>> = {
  security: [['password_length', '8', 'integer', 'Shortest password that is taken']],
  storage: [['thumbnail_quality', '0.7', 'number', 'From 0 to 1']],
  general: [
    ['default_language', 'fr', 'string', 'Of new accounts'],
    ['currency', 'XAF', 'string', 'Of new accounts'],
  ],
};

/**
 * Flattening before the numbering makes the position run on from one category to the next. With
 * first at 10, video_relays gets 10 and video_max_viewers 20, and video_keep_days, the sixth seed,
 * gets 10 + 10 * 5 = 60.
 */
const settings = (seeds: typeof SEEDS, first: number): Setting[] =>
  Object.entries(seeds)
    .flatMap(([category, all]) => all.map((seed) => ({ category, seed })))
    .map(({ category, seed: [config_key, config_value, data_type, description, lock] }, position) => ({
      config_key,
      config_value,
      description,
      category,
      data_type,
      editable: lock ? 0 : 1,
      sort_order: first + 10 * position,
    }));

/**
 * Builds new objects at each call. Saving alters settings in place, so shared ones would carry an
 * edit into the defaults.
 */
export const makeSettings = () => settings(SEEDS, 10);
/**
 * Numbers the later ones from 1000, so password_length gets 1000 and currency 1030. They sort
 * behind the others as long as SEEDS yields no more than 99 settings.
 */
export const makeDefaults = () => [...makeSettings(), ...settings(LATER, 1000)];
