/*
 * Keeps one MapFocus for the map and reports to it when the screen gains focus, the group changes
 * or the vehicles change.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';

import { useVehicles } from '../shared/vehicle_provider';
import { MapFocus } from './map_focus';
import type { MapCamera } from './view/map_camera';

/** What the user looks at; another account's fleet brings a new one in the very drawing in which it appears. */
export function useMapFocus(camera: MapCamera): MapFocus {
  const { vehicles, selectedGroupId, vehiclesRef, getVehicle } = useVehicles();
  const isInView = useIsFocused();
  const [held, setHeld] = useState(() => ({ vehiclesRef, focus: new MapFocus(camera, vehiclesRef, getVehicle) }));
  let current = held;
  // Setting state while drawing makes React draw again at once; `current` gives this pass the new
  // focus already. The next pass finds equal refs, which ends the loop.
  if (held.vehiclesRef !== vehiclesRef) {
    current = { vehiclesRef, focus: new MapFocus(camera, vehiclesRef, getVehicle, true) };
    setHeld(current);
  }
  const { focus } = current;

  useEffect(() => (isInView ? focus.start() : undefined), [focus, isInView]);
  useEffect(() => focus.groupChanged(selectedGroupId), [focus, selectedGroupId]);
  useEffect(() => focus.fleetChanged(vehicles), [focus, vehicles]);
  return focus;
}
