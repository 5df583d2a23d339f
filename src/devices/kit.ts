/*
 * Holds the accent colours, glyph names and screen colours that the hotline and device screens
 * share, as constants whose literal types are kept by `as const`.
 */
import { TONES } from '@/core/theme/tones';
import { UI_GLYPHS } from '@/kit/look/glyphs';

export const HOTLINE_ACCENT = '#ff6961';

/**
 * `UI_GLYPHS` is spread last, so a shared glyph wins over one of the same key above it. Keys such
 * as `del` and `filter` come from there.
 */
export const HOTLINE_GLYPHS = {
  plugin: 'answeravailablecallcentercommunicationconsult',
  gprs: 'xgprs',
  repairs: 'controlcustomgearinternetmarketingnetworkopt',
  tickets: 'ticket',
  messages: 'add_email',
  smtp: 'mmail',
  charts: 'chart_line',
  contact: 'askassistancebusinesscallcenterchatcommunica',
  link: 'signal',
  odo: 'schedule1',
  smsGateway: 'send_sms',
  customer: 'user',
  ...UI_GLYPHS,
} as const;

/** Each hotline screen has a colour of its own, in the menu and among the favourites. */
export const HOTLINE_COLORS = {
  gprs: '#2566b8',
  tickets: '#eab900',
  charts: '#7c3aed',
  link: TONES.darkGreen,
  messages: '#0ea5e9',
  contact: '#0e7490',
  repairs: TONES.violet,
  odo: '#c0392b',
  smsGateway: TONES.amber,
  smtp: '#495057',
} as const;

export const DEV_ACCENT = '#f200ff';

/**
 * The spread comes last here too, with the same effect: a key added above must not repeat one of
 * `UI_GLYPHS`.
 */
export const DEV_GLYPHS = {
  plugin: 'deliveryroadtransporttransportationtruckvehic',
  vehicle: 'deliveryroadtransporttransportationtruckvehic',
  profile: 'list',
  setting: 'cog',
  diagnostic: 'tools',
  apply: 'paperplane',
  clone: 'file1',
  account: 'user',
  serial: 'modem',
  ...UI_GLYPHS,
} as const;

/**
 * Keyed by purpose. `profile` and `diagnostic` have the same values as `charts` and `messages` of
 * the hotline, so a colour tells screens apart only within its own group.
 */
export const DEV_COLORS = {
  profile: '#7c3aed',
  diagnostic: '#0ea5e9',
  /** Of what belongs to the platform. */
  global: '#6b7280',
  required: TONES.red,
  edit: TONES.blue,
  remove: TONES.darkRed,
} as const;
