/** Commands that are the same for every sort of tracker; the server puts them into each one's own words. */
import { cutEngine } from '../answers/commands';
import { isFitted } from '../world/camera_units';
import { dateText } from '../world/clock';
import { setOdometer, stateAt } from '../world/days';
import type { Vehicle } from '../world/fleet_types';
import { addressOf } from '../world/places';
import { expectFile } from '../world/stored_files';
import type { Device } from './devices';

/**
 * The limits that objection enforces: `min` and `max` count for "int" alone, `enum` wherever it is
 * given. `def` is filled in by withDefaults, not by objection.
 */
interface Parameter {
  name: string;
  type: 'int' | 'text' | 'enum' | 'datetime';
  required?: boolean;
  def?: string | number;
  min?: number;
  max?: number;
  enum?: readonly string[];
  desc?: string;
}

/** What a command may use while it runs. */
export interface Doing extends Device {
  now: number;
  /**
   * Values stay text as they were sent, so a command turns them into numbers itself. None of them
   * looks at the bounds of its parameters again; objection has to be asked before `run`.
   */
  args: Record<string, string>;
  /** Sends a line to the realtime sockets of the tracker's account. */
  tell(line: string, later: number): void;
  /**
   * Supplied by whoever runs the command; REBOOT and FACTORY_RESET do their work through it.
   */
  restart(): void;
}

/**
 * An entry without `run` is listed, described and checked like the others, but the caller has to
 * find the answer for it. The same goes for a `run` that returns nothing.
 */
interface Command {
  cmd: string;
  cat: string;
  desc: string;
  dangerous?: boolean;
  params?: readonly Parameter[];
  /** Which trackers can do it; all, if it isn't said. */
  fits?: (vehicle: Vehicle) => boolean;
  /** Gives what the tracker answers, or throws what stands in the way. */
  run?: (doing: Doing) => string | void;
}

/**
 * Shared by the camera commands. 1 to 8 is what can be asked of any vehicle; whether this one has
 * a camera there is a separate question, which photo puts to isFitted.
 */
const channel: Parameter = { name: 'channel', type: 'int', required: true, def: 1, min: 1, max: 8, desc: 'Camera' };
const start: Parameter = { name: 'start', type: 'datetime', required: true, desc: 'YYYY-MM-DD hh:mm' };
const hasCamera = ({ cameras }: Vehicle) => cameras > 0;
const isWired = ({ cameras }: Vehicle) => !cameras;
const canCut = ({ immobiliser }: Vehicle) => immobiliser;
const hasAlarm = ({ carAlarm }: Vehicle) => carAlarm;

/**
 * Five decimals of a degree are about one metre of latitude. STATUS ends with this same text, so a
 * change here shows in LOCATE and STATUS alike.
 */
const whereItIs = ({ vehicle, now }: Doing) => {
  const { spot, speed, street } = stateAt(vehicle, now);
  return `${dateText(now)} ${spot.map((degrees) => degrees.toFixed(5)).join(',')} ${speed} km/h ${addressOf(spot, street)}`;
};

export const statusOf = (doing: Doing) => {
  const { engine } = stateAt(doing.vehicle, doing.now);
  const { outputs, lock } = doing.vehicle;
  // Outputs are written without a gap, the first one leftmost: [1, 0, 0, 0] becomes OUT=1000. GPS
  // and GSM are fixed texts and don't follow the vehicle's state.
  return `ACC=${Number(engine)} GPS=A GSM=4/5 OUT=${outputs.join('')} DOOR=${lock.door} ${whereItIs(doing)}`;
};

function photo({ fleet, vehicle, now, args, tell }: Doing) {
  const camera = Number(args.channel);
  // Thrown before a file is expected or a message planned, so a refused picture leaves no trace.
  if (!isFitted(vehicle, camera)) throw new Error(`no camera on channel ${camera}`);
  // The file is due after the same 4 seconds that the PICTURE message waits. Change both together,
  // or the message names a file at the wrong time.
  const file = expectFile(fleet, { vehicle, channel: camera, at: now }, 0, now + 4000);
  tell(['PICTURE', file, vehicle.tag, dateText(now)].join('|'), 4000);
  return `shot taken, ${file}`;
}

function setOutput({ vehicle, now, args }: Doing) {
  // People count outputs from 1, the array from 0: n=4 is outputs[3]. The cast further down relies
  // on n having been checked as 1 to 4.
  const output = Number(args.n) - 1;
  const state = args.state === '1' ? 1 : 0;
  // With an immobiliser the first output is the engine cut, so it takes the same way as ENGINE_OFF
  // and ENGINE_ON instead of being written directly. There n=1 with state=1 cuts the engine.
  if (output === 0 && vehicle.immobiliser) cutEngine(vehicle, state === 1, now);
  else vehicle.outputs[output as 0 | 1 | 2 | 3] = state;
  return `output ${args.n} is ${state ? 'on' : 'off'}`;
}

/**
 * The order is the one in which help and lists show the commands. Names must stay unique, as
 * findCommand stops at the first match.
 */
const COMMANDS: readonly Command[] = [
  { cmd: 'LOCATE', cat: 'TRACKING', desc: 'Ask for the position of this moment', run: whereItIs },
  {
    cmd: 'TRACK_START',
    cat: 'TRACKING',
    desc: 'Report more often for an hour',
    params: [{ name: 'interval', type: 'int', required: true, def: 10, min: 5, max: 3600, desc: 'Seconds' }],
  },
  { cmd: 'TRACK_STOP', cat: 'TRACKING', desc: 'Back to the usual reports' },
  { cmd: 'STATUS', cat: 'TRACKING', desc: 'Inputs, outputs, power and network', run: statusOf },
  {
    cmd: 'ENGINE_OFF',
    cat: 'ENGINE',
    desc: 'Cut the engine as soon as the vehicle is slow enough',
    dangerous: true,
    fits: canCut,
    run: ({ vehicle, now }) => cutEngine(vehicle, true, now),
  },
  {
    cmd: 'ENGINE_ON',
    cat: 'ENGINE',
    desc: 'Let the engine start again',
    fits: canCut,
    run: ({ vehicle, now }) => cutEngine(vehicle, false, now),
  },
  {
    cmd: 'OUTPUT_SET',
    cat: 'ENGINE',
    desc: 'Switch one digital output',
    fits: isWired,
    run: setOutput,
    params: [
      { name: 'n', type: 'int', required: true, def: 1, min: 1, max: 4, desc: 'Output' },
      { name: 'state', type: 'enum', required: true, enum: ['0', '1'], desc: '1 switches it on' },
    ],
  },
  {
    cmd: 'DOOR_LOCK',
    cat: 'ENGINE',
    desc: 'Lock all doors',
    fits: hasAlarm,
    // `void` drops the lock object that Object.assign returns; without it that object would be
    // taken for the tracker's answer. STATUS shows the new door value as DOOR=0.
    run: ({ vehicle: { lock } }) => void Object.assign(lock, { locked: 1, door: 0 }),
  },
  {
    cmd: 'DOOR_UNLOCK',
    cat: 'ENGINE',
    desc: 'Unlock all doors',
    fits: hasAlarm,
    run: ({ vehicle: { lock } }) => void Object.assign(lock, { locked: 0, door: 1 }),
  },
  {
    cmd: 'SIREN_ON',
    cat: 'ENGINE',
    desc: 'Sound the buzzer',
    fits: hasAlarm,
    // Here `void` keeps the assigned 1 from becoming the answer.
    run: ({ vehicle: { lock } }) => void (lock.siren = 1),
  },
  {
    cmd: 'SIREN_OFF',
    cat: 'ENGINE',
    desc: 'Silence the buzzer',
    fits: hasAlarm,
    run: ({ vehicle: { lock } }) => void (lock.siren = 0),
  },
  { cmd: 'PHOTO', cat: 'MEDIA', desc: 'Take a picture and send it', fits: hasCamera, params: [channel], run: photo },
  { cmd: 'LIVE_START', cat: 'MEDIA', desc: 'Open the live pictures', fits: hasCamera, params: [channel] },
  { cmd: 'LIVE_STOP', cat: 'MEDIA', desc: 'Close the live pictures', fits: hasCamera },
  {
    cmd: 'PLAYBACK_START',
    cat: 'MEDIA',
    desc: 'Send recordings from the card',
    fits: hasCamera,
    params: [start, { ...start, name: 'end' }, channel],
  },
  { cmd: 'PLAYBACK_STOP', cat: 'MEDIA', desc: 'Stop sending recordings', fits: hasCamera },
  {
    cmd: 'PLAYBACK_CONTROL',
    cat: 'MEDIA',
    desc: 'Pause, go on or change the speed',
    fits: hasCamera,
    params: [
      { name: 'action', type: 'enum', required: true, enum: ['pause', 'play', 'speed'] },
      { name: 'speed', type: 'int', def: 1, min: 1, max: 16 },
    ],
  },
  { cmd: 'VIDEO_TIMELINE', cat: 'MEDIA', desc: 'List what is on the card', fits: hasCamera },
  {
    cmd: 'SPEED_LIMIT',
    cat: 'VEHICLE',
    desc: 'Warn the driver above this speed',
    params: [{ name: 'kmh', type: 'int', required: true, min: 0, max: 200, desc: '0 for none' }],
    // 0 is stored like any other number and stands for no limit.
    run: ({ vehicle, args }) => void (vehicle.maxSpeed = Number(args.kmh)),
  },
  {
    cmd: 'ODOMETER_SET',
    cat: 'VEHICLE',
    desc: 'Set the odometer',
    params: [{ name: 'km', type: 'int', required: true, min: 0, max: 2_000_000 }],
    run: ({ vehicle, now, args }) => setOdometer(vehicle, now, Number(args.km)),
  },
  { cmd: 'ADAS_ON', cat: 'SAFETY', desc: 'Watch the road', fits: hasCamera },
  { cmd: 'ADAS_OFF', cat: 'SAFETY', desc: 'No longer watch the road', fits: hasCamera },
  { cmd: 'DMS_ON', cat: 'SAFETY', desc: 'Watch the driver', fits: hasCamera },
  { cmd: 'DMS_OFF', cat: 'SAFETY', desc: 'No longer watch the driver', fits: hasCamera },
  {
    cmd: 'VERSION',
    cat: 'DEVICE',
    desc: 'Firmware and hardware',
    // Made up from the vehicle's number, so a tracker always names the same version: 101 leaves 3,
    // 1 and 2 and gives firmware 2.3.1, hardware rev 3.
    run: ({ vehicle }) =>
      `firmware 2.${vehicle.vindex % 7}.${vehicle.vindex % 10}, hardware rev ${1 + (vehicle.vindex % 3)}`,
  },
  { cmd: 'REBOOT', cat: 'DEVICE', desc: 'Restart the tracker', run: ({ restart }) => restart() },
  { cmd: 'CONFIG_PUSH', cat: 'DEVICE', desc: 'Send all settings of its profile again', dangerous: true },
  {
    cmd: 'VOLUME',
    cat: 'DEVICE',
    desc: 'Volume of the loudspeaker',
    fits: hasCamera,
    params: [{ name: 'level', type: 'int', required: true, def: 5, min: 0, max: 10 }],
  },
  {
    cmd: 'APN',
    cat: 'DEVICE',
    desc: 'Access point of the SIM card',
    params: [
      { name: 'name', type: 'text', required: true },
      { name: 'user', type: 'text', desc: 'Most networks need none' },
    ],
  },
  {
    cmd: 'FACTORY_RESET',
    cat: 'DEVICE',
    desc: 'Forget all settings',
    dangerous: true,
    run: ({ restart }) => restart(),
  },
  { cmd: 'DRIVER_BADGES_PUSH', cat: 'DRIVER', desc: 'Send the drivers’ badges', fits: isWired },
  {
    cmd: 'RAW_TEXT',
    cat: 'RAW',
    desc: 'Send a text as it is',
    params: [{ name: 'text', type: 'text', required: true }],
  },
];

/** Which commands the server can say to a tracker. For the plug-in ones it has no translator. */
export const commandsFor = (vehicle: Vehicle, type: string) =>
  type === 'OBD' ? [] : COMMANDS.filter(({ fits }) => !fits || fits(vehicle));

/**
 * Leaves out `fits` and `run`, which are functions and of no use to a client. Flags that an entry
 * omits are written out as false, so the reader needn't know the defaults.
 */
export const describe = ({ cmd, cat, desc, dangerous = false, params = [] }: Command) => ({
  cmd,
  cat,
  desc,
  dangerous,
  online: true,
  params: params.map(({ required = false, ...parameter }) => ({ ...parameter, required })),
});

/**
 * Lists the whole table, whatever a vehicle can do; commandsFor is the one that chooses.
 */
export const helpLines = () =>
  COMMANDS.map(({ cmd, params = [], desc }) => {
    // Optional parameters stand in brackets: PLAYBACK_CONTROL gives
    // "PLAYBACK_CONTROL;action=[;speed=]".
    const wanted = params.map(({ name, required }) => (required ? `;${name}=` : `[;${name}=]`)).join('');
    return `UCM HELP ${cmd}${wanted} - ${desc}`;
  });

export const withDefaults = ({ params = [] }: Command, args: Record<string, string>) => {
  // Compared with undefined, so that a default of 0 or "" would count as one.
  const defaults = params.flatMap(({ name, def }) => (def === undefined ? [] : [[name, String(def)]]));
  // What was sent wins over the default, even when it is empty: LIVE_START without a channel gets
  // "1", but with an empty one it keeps "" and objection then reports it missing.
  return { ...Object.fromEntries(defaults), ...args } as Record<string, string>;
};

/** What is wrong with the parameters that were given, "" for nothing. */
export function objection({ params = [] }: Command, args: Record<string, string>): string {
  // Stops at the first fault, in the order in which the entry lists its parameters. A bound that
  // isn't given becomes infinite and so never objects.
  for (const { name, required, type, min = -Infinity, max = Infinity, enum: choices } of params) {
    const value = args[name] ?? '';
    if (!value && required) return `missing parameter ${name}`;
    // An optional parameter may be left empty, and then neither its type nor its choices matter.
    if (!value) continue;
    // Whole numbers only, with an optional minus: "2.5", "+5" and "1e3" are refused. It must come
    // before the bounds, because text would become NaN, and NaN is neither below nor above a
    // limit.
    if (type === 'int' && !/^-?\d+$/.test(value)) return `${name} is no number`;
    // Both ends are allowed: for OUTPUT_SET n=4 passes, while n=5 gives "n must be 1 to 4".
    if (type === 'int' && (Number(value) < min || Number(value) > max)) return `${name} must be ${min} to ${max}`;
    if (choices && !choices.includes(value)) return `${name} is one of ${choices.join(', ')}`;
  }
  return '';
}

/**
 * Case matters, and an unknown name gives undefined. A command that the vehicle can't do is found
 * as well, so `fits` has to be asked separately.
 */
export const findCommand = (cmd: string) => COMMANDS.find((one) => one.cmd === cmd);
