/*
 * Keeps the catalogue of tracker kinds, from which both the `DeviceType` type and the lookup by
 * code are derived. `usualModel` goes the other way, from a vehicle's equipment to a code and a
 * model, and both must stand in the catalogue.
 */
import type { Vehicle } from '../../world/fleet_types';

/** The sorts of tracker that the platform knows; each reports to a listener of its own. */
export const DEVICE_TYPES = [
  {
    code: 'GPS',
    name: 'Wired tracker',
    description: 'Wired to the ignition, with inputs, outputs and a fuel gauge',
    config_format: 'keyvalue',
    models: ['TX-12', 'TX-40 CAN'],
    listener: 'TX listener',
    port: 5010,
  },
  {
    code: 'MDVR',
    name: 'Camera recorder',
    description: 'Records up to eight cameras and watches the road and the driver',
    config_format: 'json',
    models: ['DV-2', 'DV-4', 'DV-8'],
    listener: 'DV media listener',
    port: 6608,
  },
  {
    code: 'OBD',
    name: 'Plug-in tracker',
    description: 'Plugged into the diagnostic socket',
    config_format: 'keyvalue',
    models: ['PT-3'],
    listener: 'PT listener',
    port: 5020,
  },
] as const;

/**
 * A union of the literal entries, so `models` is a tuple of fixed names; callers widen it to
 * strings before they search it.
 */
export type DeviceType = (typeof DEVICE_TYPES)[number];

export const typeOf = (code: string): DeviceType | undefined => DEVICE_TYPES.find((type) => type.code === code);

/** What an installer would take for this vehicle. */
export function usualModel({ cameras, tank, can, type, vindex }: Vehicle): { type: string; model: string } {
  // Cameras outweigh everything else: three of them give a DV-4, two a DV-2.
  if (cameras) return { type: 'MDVR', model: cameras > 2 ? 'DV-4' : 'DV-2' };
  if (tank > 100 || can) return { type: 'GPS', model: 'TX-40 CAN' };
  // Odd indexes split the cars: car 7 gets the PT-3, car 8 the TX-12.
  return type === 'Car' && vindex % 2 ? { type: 'OBD', model: 'PT-3' } : { type: 'GPS', model: 'TX-12' };
}
