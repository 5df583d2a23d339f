import type { Locale } from './types';

/** Set the two texts; a phone in French at first. */
export const locale: Locale & { phone: string; formats: string } = {
  phone: 'fr-FR',
  formats: 'fr-FR',
  identifier: () => locale.phone,
  formatting: () => locale.formats,
};
