/** npm run shots: tools/shots.ts, which needs the packages before it can be read. */
import { install, root, run } from './lib.mjs';

await install();
const { code } = await run(process.execPath, ['--import', 'tsx', `${root}/tools/shots.ts`, ...process.argv.slice(2)], {
  show: true,
});
process.exit(code);
