/** npm run build:android: the Android bundle of each flavour, as Hermes bytecode. */
import { bin, giveUpBuild, install, run } from './lib.mjs';

await install();
for (const flavor of ['fleet', 'guard']) {
  console.log(`Building ${flavor} …`);
  const { code, output } = await run(
    bin('expo'),
    ['export', '-p', 'android', '--output-dir', `dist/android-${flavor}`],
    { env: { APP_FLAVOR: flavor } },
  );
  if (code !== 0) giveUpBuild(output);
  console.log(output.match(/_expo\/static\/js\/android\/\S+ \(.*\)/)?.[0] ?? '');
}
