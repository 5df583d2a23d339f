/** The ports on which the platform's trackers report. */
import { NO_RIGHT, type Answers } from '../../context';
import { DAY, lastHeard } from '../../world/days';
import { DEVICE_TYPES } from '../trackers/device_types';
import { isConnected, managedTrackers, type Tracker } from '../trackers/managed';

interface Listener {
  name: string;
  devtype: string;
  port: number;
  /** Whether a tracker reports here; the first that takes it has it. */
  takes: (tracker: Tracker, now: number) => boolean;
}

const LISTENERS: readonly Listener[] = [
  {
    name: 'TX listener, old protocol',
    devtype: DEVICE_TYPES[0].name,
    port: 5004,
    // What is left there are small trackers that nobody went to see.
    takes: ({ vehicle, model }, now) => model === 'TX-12' && now - lastHeard(vehicle, now) > DAY,
  },
  ...DEVICE_TYPES.map(({ listener, name, code, port }): Listener => ({
    name: listener,
    devtype: name,
    port,
    takes: ({ type }) => type === code,
  })),
  // Opened for a trial that has not begun.
  { name: '', devtype: '', port: 5090, takes: () => true },
];

export const listenerAnswers: Answers = {
  'plug/GetConnectionStatus': (context) => {
    if (!context.manages) return NO_RIGHT;
    const { now } = context;
    const rows = LISTENERS.map(({ name, devtype, port }) => ({ name, devtype, port, total: 0, connected: 0 }));
    for (const tracker of managedTrackers(context)) {
      if (!tracker.active) continue;
      const row = rows[LISTENERS.findIndex(({ takes }) => takes(tracker, now))]!;
      row.total += 1;
      if (isConnected(tracker, now)) row.connected += 1;
    }
    return { rows: rows.map((row) => ({ ...row, progress: row.total ? row.connected / row.total : 0 })) };
  },
};
