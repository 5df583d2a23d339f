// usage: node tour.ts NAME  reading steps from a JSON file
import { mkdirSync, readFileSync } from 'node:fs';
import { launchBrowser, openApp, pause, signIn } from '../e2e/harness';
/**
 * One picture and the steps that lead to it. size is width by height, such as "360x780"; type
 * holds a field's placeholder and the text to fill in; entries of press are clicked in order.
 */
interface Shot { name: string; route: string; params?: object; size?: string; lang?: string; theme?: 'light' | 'dark'; user?: string; press?: string[]; wait?: number; full?: boolean; scale?: number; scroll?: number; type?: [string, string] }
const shots = JSON.parse(readFileSync(process.argv[2]!, 'utf8')) as Shot[];
const url = process.env.URL ?? 'http://localhost:4151';
async function main() {
  mkdirSync('/tmp/fleet/shots', { recursive: true });
  const browser = await launchBrowser();
  const groups = new Map<string, Shot[]>();
  // Shots with the same settings share a group, by default under "360x780,en,light,demo,1". The
  // key is split at its commas again below, so no setting may contain one.
  for (const s of shots) { const k = [s.size ?? '360x780', s.lang ?? 'en', s.theme ?? 'light', s.user ?? 'demo', s.scale ?? 1].join(); groups.set(k, [...(groups.get(k) ?? []), s]); }
  // Groups run side by side, the shots of a group one after another. Each shot signs in anew and
  // closes its context at the end.
  await Promise.all([...groups].map(async ([k, list]) => {
    const [size, lang, theme, user, scale] = k.split(',');
    const [width, height] = size!.split('x').map(Number);
    for (const s of list) {
      const address = new URL(url); address.searchParams.set('route', s.route); if (s.params) address.searchParams.set('params', JSON.stringify(s.params));
      const { page, errors } = await openApp(browser, String(address), { viewport: { width: width!, height: height! }, locale: lang, colorScheme: theme as 'light' });
      try {
        await signIn(page, user);
        await page.getByText('Fleet Intelligence Platform').waitFor({ state: 'detached' });
        await pause(s.wait ?? 2500);
        // A leading "~" makes the rest a regular expression: "~^Stop" finds any name that begins
        // with Stop, while "Stop" must match whole.
        for (const raw of s.press ?? []) { const re = raw.startsWith("~"); const name = (re ? new RegExp(raw.slice(1)) : raw) as string;
          const exact = !re;
          // The last visible match is clicked. If none can be clicked within 8 seconds, the
          // remaining steps are skipped, but the picture is still taken.
          await page.getByRole('button', { name, exact }).or(page.getByLabel(name, { exact })).or(page.getByText(name, { exact })).filter({ visible: true }).last().click({ timeout: 8000 });
          await pause(900);
        }
        if (s.type) { await page.getByPlaceholder(s.type[0]).last().fill(s.type[1]); await pause(1000); }
        if (s.scroll) { await page.mouse.move(width! / 2, height! / 2); await page.mouse.wheel(0, s.scroll); await pause(900); }
      } catch (e) { console.log(s.name, String(e).split('\n')[0]); }
      // Enlarges text outside the map. All sizes are read before any is changed; otherwise, at
      // scale 1.5, a child that inherits 16 px would read its parent's new 24 and end at 36. A
      // line height of "normal" gives no number and is left alone.
      if (scale !== '1') await page.evaluate(`(() => { const all = [...document.querySelectorAll('#root *')].filter((e) => !e.matches('.map-stage *') && [...e.childNodes].some((n) => n.nodeType === 3)); const sizes = all.map((e) => { const c = getComputedStyle(e); return [parseFloat(c.fontSize), parseFloat(c.lineHeight)]; }); all.forEach((e, i) => { e.style.fontSize = sizes[i][0] * ${scale} + 'px'; if (sizes[i][1]) e.style.lineHeight = sizes[i][1] * ${scale} + 'px'; }); })()`);
      await page.screenshot({ path: `/tmp/fleet/shots/${s.name}.png`, scale: 'css' });
      // Page errors are only printed, each once and at most three; they don't stop the tour.
      if (errors.length) console.log(s.name, [...new Set(errors)].slice(0, 3));
      await page.context().close();
    }
  }));
  await browser.close();
}
main().then(() => process.exit(0), (e) => { console.error(e); process.exit(1); });
