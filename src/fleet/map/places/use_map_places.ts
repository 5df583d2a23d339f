import { useState } from 'react';

import type { Geozone } from '../../api/geozones';
import type { Waypoint } from '../../api/waypoints';
import { useVehicles } from '../../shared/vehicle_provider';

interface Shown {
  /** Whose places these are: the lists of one account's fleet. */
  fleet: object;
  zones: boolean;
  points: boolean;
  /** Whose card is open. */
  zone?: Geozone;
  point?: Waypoint;
  /** Asked for anew; holds what was there before. */
  reloading?: readonly Geozone[];
  pointsAsked: boolean;
}

/** Which geozones and waypoints the live map shows. Another account starts with none. */
export function useMapPlaces() {
  const { geozones, waypoints, refreshGeozones, refreshWaypoints, allVehiclesRef: fleet } = useVehicles();
  const none: Shown = { fleet, zones: false, points: false, pointsAsked: false };
  const [held, setHeld] = useState(none);
  let shown = held;
  if (held.fleet !== fleet) shown = none;
  else if (held.reloading && held.reloading !== geozones) shown = { ...held, reloading: undefined, zones: true };
  if (shown !== held) setHeld(shown);

  const change = (news: Partial<Shown>) => setHeld((last) => ({ ...last, ...news }));
  return {
    ...shown,
    geozones,
    waypoints,
    toggleZones() {
      // The last attempt to read them anew has failed.
      if (!shown.zones && shown.reloading) void refreshGeozones();
      change(shown.zones ? { zones: false, zone: undefined } : { zones: true });
    },
    reloadZones() {
      change({ reloading: geozones });
      void refreshGeozones();
    },
    togglePoints() {
      // Others may have added some since the device kept its list.
      if (!shown.points && !shown.pointsAsked) void refreshWaypoints();
      change({ points: !shown.points, pointsAsked: true });
    },
    openZone: (zone?: Geozone) => change({ zone }),
    openPoint: (point?: Waypoint) => change({ point }),
    closeCards: () => change({ zone: undefined, point: undefined }),
  };
}
