import type { Translate } from '@/core/i18n';
import type { Agree } from '@/core/state/write';

/**
 * Asks before an odometer is turned back: "125.000", as half of Europe writes it, is 125 km here, and maintenance goes by
 * it. `before` is what the server holds by then, 0 where it has none.
 */
export async function agreeToOdometer(agree: Agree, t: Translate, before: number, typed: number) {
  if (typed >= before) return;
  // On the road the old figure is another one each time that it is read.
  await agree({ title: t('Confirm'), text: `${t('Odometer (km)')}: ${before} → ${typed}`, of: typed });
}
