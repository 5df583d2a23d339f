/** npm run build:android: the Android bundle of each flavour, as Hermes bytecode. */
import { bin, checkNode, giveUp, install, run } from './lib.mjs';

checkNode();
await install();
for (const flavor of ['fleet', 'guard']) {
  console.log(`Building ${flavor} …`);
  const { code, output } = await run(
    bin('expo'),
    ['export', '-p', 'android', '--output-dir', `dist/android-${flavor}`],
    {
      env: { APP_FLAVOR: flavor, EXPO_PUBLIC_APP_FLAVOR: flavor },
    },
  );
  if (code !== 0) giveUp(output.slice(-4000));
  console.log(output.match(/_expo\/static\/js\/android\/\S+ \(.*\)/)?.[0] ?? '');
}
