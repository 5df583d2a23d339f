import { use, useSyncExternalStore } from 'react';

import { useT } from '@/core/i18n';
import { Empty, Failed, Loading, Screen } from '@/kit';

import { FleetContext, useVehicles } from './vehicle_provider';

const never = () => () => {};

/**
 * The name of the vehicle that a route is about, as the fleet has it now. The opener's `tag`, which no link can give,
 * serves while the fleet has none. Undefined for a vehicle that neither of them knows.
 */
export function useVehicleName({ vindex, tag }: { vindex?: number; tag?: string } = {}): string | undefined {
  const store = use(FleetContext);
  const known = useSyncExternalStore(store?.subscribe ?? never, () => {
    const vehicle = vindex === undefined ? undefined : store?.getState().getVehicle(vindex);
    return vehicle && (vehicle.tag ?? '');
  });
  return known || tag || known;
}

/** In place of a screen that gives commands: nobody is to give one without reading whom it goes to. */
export function UnknownVehicle() {
  const t = useT();
  const fleet = useVehicles('allVehicles', 'hasMore', 'loading', 'syncing', 'lastFetchAt', 'failed', 'refresh');
  const content = () => {
    if (!fleet.hasMore && (fleet.allVehicles.length || fleet.lastFetchAt)) return <Empty title={t('No vehicle')} />;
    return fleet.loading || fleet.syncing || (fleet.hasMore && !fleet.failed) ? (
      <Loading />
    ) : (
      <Failed failed={fleet.failed} onRetry={() => void fleet.refresh()} />
    );
  };
  return <Screen title={t('Vehicle')}>{content()}</Screen>;
}
