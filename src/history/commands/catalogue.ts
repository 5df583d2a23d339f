import type { TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { CMD, type CarLockTask } from '@/fleet/api/commands';

export interface VehicleCommand {
  key: string;
  label: TextKey;
  icon: GlyphName;
  color: string;
  sid: number;
  job?: number;
  /** Asked before it is sent. */
  question?: TextKey;
  danger?: boolean;
  needs?: keyof Equipment;
  /** Where it shows whether it worked; default: on the vehicle's page. */
  shows?: 'medias';
}

/** As the vehicle's record has them; 1 is fitted. */
export interface Equipment {
  x_immo: number;
  cam: number;
}

export const COMMANDS: readonly VehicleCommand[] = [
  { key: 'locate', label: 'Locate', icon: 'location', color: TONES.blue, sid: CMD.REALTIME_TRACKING },
  {
    key: 'engine_off',
    label: 'Stop engine',
    icon: 'xidle',
    color: TONES.red,
    sid: CMD.CIRCUIT_CONTROL,
    job: 1,
    question: 'Do you want to stop the engine of this vehicle?',
    danger: true,
    needs: 'x_immo',
  },
  {
    key: 'engine_on',
    label: 'Start engine',
    icon: 'engine',
    color: TONES.green,
    sid: CMD.CIRCUIT_CONTROL,
    job: 0,
    question: 'Do you want to reactivate the engine?',
    needs: 'x_immo',
  },
  { key: 'out1_on', label: 'Output 1 (ON)', icon: 'power-plug', color: '#fd8e00', sid: CMD.OUTPUT1, job: 1 },
  { key: 'out1_off', label: 'Output 1 (OFF)', icon: 'power-plug', color: TONES.gray, sid: CMD.OUTPUT1, job: 0 },
  {
    key: 'photo',
    label: 'Take photo',
    icon: 'camera',
    color: TONES.blue,
    sid: CMD.CAPTURE_PHOTO,
    needs: 'cam',
    shows: 'medias',
  },
  {
    key: 'video',
    label: 'Capture video',
    icon: 'video',
    color: TONES.blue,
    sid: CMD.CAPTURE_SHORT_VIDEO,
    job: 10,
    needs: 'cam',
    shows: 'medias',
  },
  {
    key: 'speed',
    label: 'Speed limit',
    icon: 'speedometer',
    color: '#fd8e00',
    sid: CMD.SET_MAX_SPEED,
    job: 0,
    question: 'Set the speed limit to 0 (no limit)?',
  },
  {
    key: 'reboot',
    label: 'Reboot device',
    icon: 'power',
    color: TONES.red,
    sid: CMD.RESET_REBOOT_DEVICE,
    question: 'Do you want to reboot the GPS device?',
    danger: true,
  },
];

interface AlarmButton {
  task: CarLockTask;
  label: TextKey;
  icon: GlyphName;
  color: string;
  question?: TextKey;
  done: TextKey;
}

/** What the remote commands offer for a car alarm. */
export const ALARM_BUTTONS: readonly AlarmButton[] = [
  { task: 'arm', label: 'Arm¦the car alarm', icon: 'drivesafe', color: TONES.red, done: 'Alarm armed' },
  { task: 'disarm', label: 'Disarm', icon: 'blocked2', color: TONES.green, done: 'Alarm disarmed' },
  {
    task: 'siren',
    label: 'Siren',
    icon: 'volume-high',
    color: TONES.orange,
    question: 'Trigger the siren?',
    done: 'Siren triggered',
  },
  { task: 'lockdoors', label: 'Lock doors', icon: 'lock', color: TONES.blue, done: 'Doors locked' },
  { task: 'unlockdoors', label: 'Unlock doors', icon: 'lock-open', color: TONES.green, done: 'Doors unlocked' },
  {
    task: 'kill',
    label: 'Kill engine',
    icon: 'xidle',
    color: TONES.darkRed,
    question: 'Kill the engine?',
    done: 'Engine killed',
  },
  { task: 'unkill', label: 'Restart engine', icon: 'engine', color: TONES.green, done: 'Engine restarted' },
  { task: 'status', label: 'Refresh status', icon: 'filter2', color: '#6b7280', done: 'Status refreshed' },
];
