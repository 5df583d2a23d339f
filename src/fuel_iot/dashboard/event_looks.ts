/*
 * Gives the kinds of fuel events their glyphs and colours, with a fallback chosen by the caller,
 * and writes out event times.
 */
import type { Glyph } from '@/core/theme/icon';
import { fmtDateTime } from '@/kit';

import type { FuelEvent } from '../api/monitoring';
import { IOT_ACCENT, IOT_COLORS } from '../kit';

interface EventLook {
  glyph: Glyph;
  color: string;
}

/** The events that change what is in a tank. */
export const EVENT_LOOKS = {
  refill: { glyph: 'fuelpump', color: IOT_ACCENT },
  loss: { glyph: 'warning', color: IOT_COLORS.crimson },
  theft: { glyph: 'contract', color: '#7c2d12' },
} as const satisfies Record<string, EventLook>;

/**
 * Looks at own keys only, so a type such as "toString" gets the fallback, not an inherited
 * function.
 */
export const lookOf = (type: string, otherwise: EventLook): EventLook =>
  Object.hasOwn(EVENT_LOOKS, type) ? EVENT_LOOKS[type as keyof typeof EVENT_LOOKS] : otherwise;

export const eventTime = ({ event_time }: Pick<FuelEvent, 'event_time'>) => event_time && fmtDateTime(event_time);
