/*
 * Holds the colours, glyph names and small formatters that the guard's screens share. Verdict
 * codes and severities are looked up in tables, and each lookup has an answer for a code that its
 * table lacks. Labels of verdicts come out untranslated, so the caller has to pass them through
 * `t`.
 */
import type { TextKey } from '@/core/i18n';
import type { AreaLook } from '@/core/navigation/route_table';
import { table } from '@/core/text/table';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { dateWriter, fmtTime } from '@/kit/values/format';

export const PV_ACCENT = '#157fcc';
export const PV_DANGER = TONES.darkRed;
export const PV_OK = TONES.darkGreen;
export const PV_WARN = '#d97706';
/** Of marks that only inform. */
export const PV_NEUTRAL = '#6b7280';

export const GUARD_LOOK: AreaLook = { accent: PV_ACCENT, glyph: 'guardprotectionsecurityshield' };

export const PV_GLYPHS = {
  shield: 'guardprotectionsecurityshield',
  patrol: 'map_location',
  logbook: 'book',
  more: 'mplus',
  qr: 'qrcode',
  nfc: 'xrfid',
  photo: 'camera',
  gallery: 'images',
  sync: 'retweet',
  check: 'checkmark-circle',
  warning: 'warning',
  info: 'info1',
  bell: 'bell1',
  user: 'user1',
  phone: 'phone1',
  add: 'tnvadd',
} as const satisfies Record<string, GlyphName>;

/** What is said of a scan, by the code of its verdict: texts for `t`. */
const CONFORMITY_LABEL = table<TextKey>({
  OK: 'Compliant',
  OUT_OF_ORDER: 'Out of order',
  DUPLICATE: 'Already scanned',
  TOO_FAST: 'Too fast',
  POSITION_MISMATCH: 'Position mismatch',
  UNKNOWN_CODE: 'Unknown code',
  NOT_IN_PATROL: 'Not in this patrol',
  OUT_OF_WINDOW: 'Outside time window',
  CLOCK_SKEW: 'Phone clock off',
  TOO_SLOW: 'Too slow',
  INCOMPLETE: 'Incomplete',
});
/**
 * A code without an entry is shown as it stands.
 */
export const conformityLabel = (code: string) => CONFORMITY_LABEL[code] ?? code;

/**
 * An empty code counts as OK. A code not named here, known or not, comes out red: TOO_FAST as much
 * as one the table lacks.
 */
export function conformityColor(code: string) {
  if (!code || code === 'OK') return PV_OK;
  return ['OUT_OF_ORDER', 'CLOCK_SKEW', 'TOO_SLOW'].includes(code) ? PV_WARN : PV_DANGER;
}

const SEVERITY_COLORS = table<string>({
  CRITICAL: PV_DANGER,
  HIGH: '#ea580c',
  MEDIUM: PV_WARN,
  LOW: PV_ACCENT,
});
export const severityColor = (severity: string) => SEVERITY_COLORS[severity] ?? PV_NEUTRAL;

const dayAndMonth = dateWriter({ day: '2-digit', month: '2-digit' });

/** Of an ISO text or a time in milliseconds; "—" for none. */
export function dateTimeLabel(time: string | number | null) {
  // Null, an empty text and 0 all become an invalid date here; `new Date(null)` alone would give
  // 1970.
  const date = new Date(time || NaN);
  return Number.isNaN(date.getTime()) ? '—' : `${dayAndMonth(date)} ${fmtTime(date)}`;
}

/**
 * Has no dash of its own: for null, an empty text or 0 the invalid date goes on to fmtTime.
 */
export const timeLabel = (time: string | number | null) => fmtTime(new Date(time || NaN));
