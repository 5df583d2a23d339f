import type { Locale } from './types';

/** Set the two texts; a phone in French at first. */
export const locale: Locale & { phone: string; formats: string; spoken: string } = {
  phone: 'fr-FR',
  formats: 'fr-FR',
  spoken: '',
  identifier: () => locale.phone,
  formatting: () => locale.formats,
  speak: (tag) => void (locale.spoken = tag),
};
