import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';

import { openTaxiApp, type TaxiOptions } from './taxi_app';

/** Hands over to the taxi application, and says so when there is none. */
export function useTaxi() {
  const t = useT();
  const { alert } = useAppAlert();
  return async (options?: TaxiOptions) => {
    if ((await openTaxiApp(options)) !== 'unavailable') return;
    alert({ title: t('Taxi Torvane'), message: t('Install the Taxi Torvane app to order a ride.'), icon: '🚕' });
  };
}
