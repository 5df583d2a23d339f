import { ask, askOnce } from '@/core/server/ask';
import { fields, number, optionalText, record, rows } from '@/core/server/read';
import { accepted, answered } from '@/core/server/replies';
import { NothingSent } from '@/core/server/wire';

/** What a tracker can be told to do. */
export const CMD = {
  REALTIME_TRACKING: 1,
  STOP_REALTIME_TRACKING: 3,
  SET_MAX_SPEED: 9,
  OUTPUT1: 20,
  OUTPUT2: 21,
  OUTPUT3: 22,
  OUTPUT4: 23,
  CIRCUIT_CONTROL: 24,
  FUEL_PUMP_CONTROL: 25,
  CAPTURE_PHOTO: 26,
  CAPTURE_SHORT_VIDEO: 11,
  RESET_REBOOT_DEVICE: 39,
} as const;

/** The state of a car-alarm unit; a flag is 1 when on. */
export type CarLockStatus = ReturnType<typeof readCarLock>;
const readCarLock = fields({
  time: optionalText,
  version: optionalText,
  serial: optionalText,
  location: optionalText,
  ignition: number,
  door: number,
  hood: number,
  armed: number,
  siren: number,
  engine: number,
  comm: number,
  speed: number,
});

export type CarLockTask = 'status' | 'arm' | 'disarm' | 'siren' | 'lockdoors' | 'unlockdoors' | 'kill' | 'unkill';

/** Whoever wants a vehicle stopped must know it when the command has not even left the phone. */
const order = (fields: Parameters<typeof askOnce>[0]) =>
  askOnce(fields).catch((failure: unknown) => {
    throw failure instanceof NothingSent ? new NothingSent('Not sent') : failure;
  });

/** Gives the tracker one command, once, and gives the server's reply. A refusal fails. */
export async function sendCommand(vindex: number, sid: number, job: string | number = ''): Promise<unknown> {
  const reply = await order({ plug: 'VehiclesCmd', package: 'hotline', task: 'runcmd', sid, vindex, job });
  return accepted(answered(reply));
}

/** Carries out one task and gives the unit's state after it; null when the unit didn't answer. A refusal fails. */
export async function lcaCommand(vindex: number, task: CarLockTask): Promise<CarLockStatus | null> {
  const send = task === 'status' ? ask : order;
  const row = rows(record(accepted(answered(await send({ frm: 'CarLock', task, vindex })))).rows)[0];
  return row ? readCarLock(row) : null;
}
