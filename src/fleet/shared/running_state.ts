import type { VehicleRecord } from '../api/vehicles';
import { STATE_COLORS } from './colors';

const COLORS = { Moving: STATE_COLORS.moving, Stopped: STATE_COLORS.stopped, Offline: STATE_COLORS.offline };

/** What a vehicle does, since when as far as that is known, and how fast in km/h when it moves. */
export function runningState({ cnx, dt, dtrun, rmode, spe = 0 }: VehicleRecord) {
  const moves = rmode === 1 || (rmode !== 0 && spe > 2);
  const state = cnx === 0 ? 'Offline' : moves ? 'Moving' : 'Stopped';
  const began = rmode === -1 ? undefined : dtrun;
  return {
    state,
    color: COLORS[state],
    since: (state === 'Offline' ? dt : began) || undefined,
    speed: state === 'Moving' && spe > 0 ? Math.round(spe) : undefined,
  } as const;
}
