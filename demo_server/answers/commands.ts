/*
 * Carries out commands sent to a vehicle's tracker and to its car alarm. Both handlers want a
 * known vehicle that is in contact, then change its outputs, lock or holds in place and report the
 * state that results. Engine cuts from either side meet in cutEngine, which keeps the output and
 * the record of standstills in step.
 */
import { NO_RIGHT, type Answers, type Context } from '../context';
import { dateText } from '../world/clock';
import { lastHeard, stateAt } from '../world/days';
import type { Vehicle } from '../world/fleet_types';
import { addressOf } from '../world/places';
import { liveLine } from '../world/records';

/**
 * Maps command numbers to places in outputs. Place 0 also stands for the engine cut, so with an
 * immobiliser command 20 goes through cutEngine instead of just setting the output.
 */
const OUTPUTS: Record<string, 0 | 1 | 2 | 3> = { '20': 0, '21': 1, '22': 2, '23': 3 };

/** Cutting the engine stops the vehicle where it is; it drives on from there. */
export function cutEngine(vehicle: Vehicle, cut: boolean, now: number) {
  // A hold without an end is the current standstill. Cutting twice adds no second one, and
  // releasing without one changes only the output.
  const open = vehicle.holds.find((hold) => hold.to === undefined);
  vehicle.outputs[0] = cut ? 1 : 0;
  if (cut && !open) vehicle.holds.push({ from: now });
  if (!cut && open) open.to = now;
}

const reachable = (vehicle: Vehicle, now: number) => lastHeard(vehicle, now) === now;

function command({ params, vehicle, manages, now, fleet, account, tell, session }: Context) {
  const found = vehicle('vindex');
  const { sid = '', job = '' } = params;
  if (!found) return { success: false, msg: 'Unknown vehicle' };
  if (!manages) return NO_RIGHT;
  if (!reachable(found, now)) return { success: false, msg: 'The device is offline' };
  // Any other job, a missing one included, means off.
  const on = job === '1' || job === 'kill';
  // Command 1 has two meanings: with kill or unkill it works the engine, otherwise it follows the
  // vehicle. This test must therefore come before the branch for following.
  const engine = sid === '24' || (sid === '1' && (job === 'kill' || job === 'unkill'));
  if (engine) {
    if (!found.immobiliser) return { success: false, msg: 'Immobilizer not installed' };
    cutEngine(found, on, now);
  } else if (sid === '1') session.followed.set(found.vindex, now);
  else if (sid === '9') found.maxSpeed = Number(job) || 0;
  else if (OUTPUTS[sid] === 0 && found.immobiliser) cutEngine(found, on, now);
  else if (OUTPUTS[sid] !== undefined) found.outputs[OUTPUTS[sid]] = on ? 1 : 0;
  else if ((sid === '26' || sid === '11') && !found.cameras) return { success: false, msg: 'Camera not installed' };
  // The time lies 1 ms on, past a hold that starts or ends exactly at now.
  tell(account.id, liveLine('TRACKING', fleet, found, now + 1), 1000);
  return { success: true, msg: '_OK_' };
}

/**
 * Each task changes the lock in place, and CarLock reads it afterwards for its reply; status
 * changes nothing.
 */
const TASKS: Record<string, (vehicle: Vehicle, now: number) => void> = {
  status: () => undefined,
  arm: ({ lock }) => Object.assign(lock, { armed: 1, locked: 1, door: 0 }),
  disarm: ({ lock }) => Object.assign(lock, { armed: 0, siren: 0 }),
  siren: ({ lock }) => Object.assign(lock, { siren: 1 }),
  lockdoors: ({ lock }) => Object.assign(lock, { locked: 1, door: 0 }),
  unlockdoors: ({ lock }) => Object.assign(lock, { locked: 0, door: 1 }),
  kill: (vehicle, now) => cutEngine(vehicle, true, now),
  unkill: (vehicle, now) => cutEngine(vehicle, false, now),
};

export const answers: Answers = {
  'plug/VehiclesCmd/runcmd': command,
  'frm/CarLock': ({ params, vehicle, manages, now }) => {
    const found = vehicle('vindex');
    const task = TASKS[params.task ?? ''];
    if (!found || !task || !found.carAlarm || !reachable(found, now)) return { rows: [] };
    // Asking for the status is open to users who may not manage vehicles.
    if (!manages && params.task !== 'status') return { ...NO_RIGHT, rows: [] };
    task(found, now);
    const { engine, speed, spot, street } = stateAt(found, now + 1);
    const { armed, door, hood, siren } = found.lock;
    const unit = {
      time: dateText(now),
      version: '2.4.1',
      serial: `LCA${found.vindex}`,
      location: addressOf(spot, street),
    };
    // The engine flag is the reverse of the output: an output of 1 means cut, hence engine 0.
    const flags = { ignition: engine ? 1 : 0, door, hood, armed, siren, engine: found.outputs[0] ? 0 : 1, comm: 1 };
    return { rows: [{ ...unit, ...flags, speed }] };
  },
};
