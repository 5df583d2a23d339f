import { useState } from 'react';

import { useStore } from '../state/store';
import { fleetZone } from './fleet_clock';

/**
 * What a page begins with, such as "today". One that a link has opened may learn only then where the fleet is, and that it
 * is another day there: so `make` is asked again.
 */
export function useOpening<T>(make: () => T): T {
  const zone = useStore(fleetZone);
  const [opening, setOpening] = useState(() => ({ zone, value: make() }));
  if (opening.zone !== zone) setOpening({ zone, value: make() });
  return opening.value;
}
