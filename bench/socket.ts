/** 3000 lines of the realtime socket, split, read and handed to their listeners, must take well under a frame (16.7 ms). */
import { runOverFakes } from './_over_fakes';

/** Milliseconds. */
const LIMIT = 8;

async function main() {
  const { median = Infinity, first = Infinity } = await runOverFakes('_socket_steps');
  console.log(`3000 lines: ${median.toFixed(1)} ms (first time ${first.toFixed(1)} ms), limit ${LIMIT} ms`);
  process.exitCode = median < LIMIT ? 0 : 1;
}

void main();
