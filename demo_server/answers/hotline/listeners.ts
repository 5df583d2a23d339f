/** The ports on which the platform's trackers report. */
import { clientsOf } from '../../clients';
import { NO_RIGHT, type Answers } from '../../context';
import { HOUR, lastHeard } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { chance } from '../../world/random';

interface Listener {
  name: string;
  devtype: string;
  port: number;
  /** Whether a tracker reports here; the first that takes it has it. */
  takes: (vehicle: Vehicle, now: number) => boolean;
}

const LISTENERS: readonly Listener[] = [
  // Nobody has used its old protocol for a while.
  {
    name: 'Legacy 2G',
    devtype: 'TX-08',
    port: 5004,
    takes: (vehicle, now) => now - lastHeard(vehicle, now) > HOUR,
  },
  { name: 'Cameras', devtype: 'DV-400', port: 6608, takes: ({ cameras }) => cameras > 0 },
  { name: 'CAN gateway', devtype: 'TX-40 CAN', port: 5040, takes: ({ tank }) => tank > 100 },
  { name: 'Light vehicles', devtype: 'TX-12', port: 5012, takes: ({ vindex }) => chance(vindex, 91) < 0.7 },
  { name: '', devtype: 'TX-20', port: 5020, takes: () => true },
  { name: 'Personal beacons', devtype: '', port: 5090, takes: () => false },
];

export const listenerAnswers: Answers = {
  'plug/GetConnectionStatus': (context) => {
    if (!context.manages) return NO_RIGHT;
    const { world, fleet, now } = context;
    const fleets = [fleet, ...clientsOf(context).map(world.fleet)];
    const rows = LISTENERS.map(({ name, devtype, port }) => ({ name, devtype, port, total: 0, connected: 0 }));
    for (const vehicle of fleets.flatMap(({ vehicles }) => vehicles)) {
      const row = rows[LISTENERS.findIndex(({ takes }) => takes(vehicle, now))]!;
      row.total += 1;
      if (lastHeard(vehicle, now) === now) row.connected += 1;
    }
    return { rows: rows.map((row) => ({ ...row, progress: row.total ? row.connected / row.total : 0 })) };
  },
};
