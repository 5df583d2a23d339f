/** A burst of position lines must reach the published list at once, in a time that grows with the lines alone. */
import { readPosition } from '@/core/socket/socket_events';
import { readNews, readVehicle } from '@/fleet/api/vehicle_record';
import { isStale, mergeWSData } from '@/fleet/live/merge';
import { WorkingList } from '@/fleet/live/working_list';

const LIMIT = 10;

function fleetOf(size: number) {
  const list = new WorkingList();
  const rows = Array.from({ length: size }, (_, vindex) => ({ vindex, dt: '2026-03-02 08:00:00', rmode: 0 }));
  list.replace(rows.map((row) => readVehicle(row)!));
  return list;
}

function burst(size: number, lines: number) {
  const list = fleetOf(size);
  const sent = Array.from({ length: lines }, (_, at) => {
    const data = {
      lt: 4.05 + at / 1e5,
      lg: 9.7,
      spe: at % 90,
      dir: at % 360,
      dt: '2026-03-02 08:01:00',
      rmode: 1,
      pw: { acc: 1 },
    };
    return `POSITION|${(at * 7) % size}|${JSON.stringify(data)}`;
  });
  const from = performance.now();
  for (const line of sent) {
    const position = readPosition(line.split('|'));
    const message = position && readNews(position);
    const held = message && list.find(message.vindex);
    if (held && !isStale(held, message)) list.put(mergeWSData(held, message));
  }
  const published = [...list.current];
  const took = performance.now() - from;
  if (!published.some((vehicle) => vehicle.rmode === 1)) throw new Error('Nothing was merged.');
  return took;
}

const median = (size: number, lines: number) => {
  const times = Array.from({ length: 15 }, () => burst(size, lines)).sort((one, other) => one - other);
  return times[7]!;
};

median(3000, 3000);
const usual = median(3000, 3000);
const large = median(30_000, 3000);
console.log(`3000 lines into 3000 vehicles: ${usual.toFixed(1)} ms (limit ${LIMIT})`);
console.log(`3000 lines into 30000 vehicles: ${large.toFixed(1)} ms`);
if (usual > LIMIT || large > usual * 3 + 2) process.exit(1);
