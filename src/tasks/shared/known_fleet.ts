import { useVehicles } from '@/fleet/shared/vehicle_provider';

import type { KnownFleet } from './metrics';

/** A new object each time that the fleet was read, and not for each position: the tasks are drawn again for it. */
export const useKnownFleet = (): KnownFleet => useVehicles('getVehicle', 'loading', 'lastFetchAt', 'hasMore');
