/*
 * Walks through the alerts of a fleet in a browser and takes four pictures on the way, for two
 * combinations of theme, language and screen height. It starts no server: one must already answer
 * on port 4151. Each click needs what the step before has opened, so the order matters, and the
 * patterns hold English and French wordings because both runs share them.
 */
import { launchBrowser, openApp, pause, signIn } from '../e2e/harness';
async function main() {
  const b = await launchBrowser();
  const run = async (tag: string, theme: 'light' | 'dark', lang: string, size: [number, number]) => {
    const { page, errors } = await openApp(b, 'http://localhost:4151/', { colorScheme: theme, locale: lang, viewport: { width: size[0], height: size[1] } });
    const shot = (n: string) => page.screenshot({ path: `/tmp/fleet/shots/p-${tag}-${n}.png`, scale: 'css' });
    await signIn(page, 'demo'); await pause(4500);
    await page.getByText(/public mode|mode public/).click(); await pause(2500);
    await shot('0');
    await page.getByText(/^(Alerts|Alertes)$/).last().click(); await pause(4000);
    await shot('1');
    await page.getByText(/^LT \d/).first().click(); await pause(1500); await shot('2');
    await page.getByText(/^(Harsh braking|Speeding|Excès de vitesse|Freinage brusque|Lane dep.*)$/).filter({ visible: true }).first().click(); await pause(4500); await shot('3');
    console.log([...new Set(errors)].slice(0, 4));
  };
  await run('a', 'light', 'en', [360, 780]); await run('b', 'dark', 'fr', [360, 640]);
  await b.close(); process.exit(0);
}
main().catch((e) => { console.error(e); process.exit(1); });
