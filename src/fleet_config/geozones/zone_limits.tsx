import type { Translate } from '@/core/i18n';
import type { Form } from '@/core/state/forms';
import type { Geozone } from '@/fleet/api/geozones';
import { NumberField, numberText, readNumber } from '@/kit';

/** What a vehicle may do in a zone; 0 is no limit. */
const LIMITS = {
  max_speed: { label: 'Max speed (km/h)', min: 0, whole: true },
  speeding_tolerance: { label: 'Speeding tolerance (km/h)', min: 0, whole: true },
  max_tinzone: { label: 'Max time in zone (min)', min: 0 },
  idling_inzone: { label: 'Max idling in zone (min)', min: 0 },
} as const;

type LimitName = keyof typeof LIMITS;
export type LimitTexts = Readonly<Record<LimitName, string>>;

const NAMES = Object.keys(LIMITS) as LimitName[];

const forEach = <Value,>(value: (name: LimitName) => Value) =>
  Object.fromEntries(NAMES.map((name) => [name, value(name)])) as Record<LimitName, Value>;

export const NO_LIMITS: LimitTexts = forEach(() => '');

export const limitTexts = (zone: Geozone): LimitTexts => forEach((name) => numberText(zone[name]));

/** Only of texts without a fault: one that can't be read counts as no limit. */
export const readLimits = (texts: LimitTexts): Pick<Geozone, LimitName> =>
  forEach((name) => readNumber(texts[name], LIMITS[name]).value ?? 0);

/** Which of them can't be read, and why: its field may be folded away. */
export function limitFault(texts: LimitTexts, t: Translate): string | undefined {
  const faults = NAMES.map((name) => ({ ...LIMITS[name], ...readNumber(texts[name], LIMITS[name]) }));
  const fault = faults.find(({ error }) => error);
  return fault && `${t('Malformed form')}\n${t(fault.label)}: ${t(fault.error)}`;
}

/** For the form of any zone. */
export const LimitField = <Zone extends LimitTexts>({ form, name }: { form: Form<Zone>; name: LimitName }) => (
  <NumberField {...LIMITS[name]} placeholder="0" {...form.field(name)} />
);
