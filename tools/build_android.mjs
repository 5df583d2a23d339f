/** npm run build:android: the Android bundle of each flavour, as Hermes bytecode. */
import { exportAndroid, giveUpBuild, install } from './lib.mjs';

await install();
for (const flavor of ['fleet', 'guard']) {
  console.log(`Building ${flavor} …`);
  const { code, output } = await exportAndroid(flavor);
  if (code !== 0) giveUpBuild(output);
  console.log(output.match(/_expo\/static\/js\/android\/\S+ \(.*\)/)?.[0] ?? '');
}
