/*
 * Times how fast SocketLines splits up and hands on 3000 prepared socket lines, and prints the
 * first pass apart from the median of 50 later ones, when the code is warm. Listeners only count.
 */
import { performance } from 'node:perf_hooks';

import { SocketLines } from '../src/core/socket/socket_lines';

const LINES = 3000;

const source = Array.from({ length: LINES }, (_, vindex) => {
  // Every twentieth line is an alarm: 150 alarms and 2850 positions.
  if (vindex % 20 === 0)
    return `ALARM|301|LT ${vindex} AB|2026-05-01 14:07:09|Boulevard|85|Ann|Depot|4.05|9.7|80|Slow down`;
  const data = { vindex, tag: `LT ${vindex} AB`, lat: 4.05, lng: 9.7, spe: 42, cap: 180, cnx: 1, rmode: 1 };
  return `POSITION|${vindex}|${JSON.stringify({ ...data, dt: '2026-05-01 14:07:09', adr: 'Boulevard de la Liberté' })}`;
});

const lines = new SocketLines();
let heard = 0;
lines.onPosition(() => heard++);
lines.onAlarm(() => heard++);
lines.onRaw(() => undefined);

function deliverAll() {
  const start = performance.now();
  for (const line of source) {
    const fields = line.split('|');
    lines.dispatch(fields[0] ?? '', fields, line);
  }
  return performance.now() - start;
}

const first = deliverAll();
const runs = Array.from({ length: 50 }, deliverAll).sort((a, b) => a - b);
// Each line must raise exactly one event: 3000 lines in 51 passes make 153,000.
if (heard !== LINES * 51) throw new Error(`${heard} events were heard instead of ${LINES * 51}.`);
console.log(JSON.stringify({ first, median: runs[25] }));
