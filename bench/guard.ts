/**
 * A guard's work on the phone itself: 500 scans that waited for the network, until all are delivered, and how soon an SOS
 * leaves while a photo is being sent slowly.
 */
import { runOverFakes } from './_over_fakes';

/** Milliseconds. */
const LIMIT = { delivery: 150, sos: 100 };

async function main() {
  const { delivery = Infinity, sos = Infinity } = await runOverFakes('_guard_steps');
  console.log(`500 scans delivered: ${delivery.toFixed(0)} ms (limit ${LIMIT.delivery})`);
  console.log(`an SOS beside a slow photo, from its position: ${sos.toFixed(1)} ms (limit ${LIMIT.sos})`);
  process.exitCode = delivery < LIMIT.delivery && sos < LIMIT.sos ? 0 : 1;
}

void main();
