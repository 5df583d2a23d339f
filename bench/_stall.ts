/*
 * Shows where the vehicle list keeps the page's main thread busy while it idles, scrolls, is
 * searched and is filtered, with the processor slowed. Each phase prints the long tasks the page
 * itself noticed, then the processor time of the longest tasks in a trace and what ran inside
 * them. The phases share one page and run in a fixed order, so each begins where the one before
 * left off. Environment variables choose the server, user, slowdown and phases; the server must
 * already run.
 */
import { writeFileSync } from 'node:fs';
import { launchBrowser, openApp, pause, signIn } from '/work/main/e2e/harness';
const url = process.env.URL ?? 'http://localhost:4151';
const rate = Number(process.env.RATE ?? 6);
const profile = process.env.PROFILE;
async function main() {
  const browser = await launchBrowser();
  const { page, errors } = await openApp(browser, `${url}/?route=Vehicles`);
  await signIn(page, process.env.USER_NAME ?? 'large');
  await page.getByText('Fleet Intelligence Platform').waitFor({ state: 'detached' });
  await page.getByPlaceholder('Search...').waitFor();
  await pause(4000);
  const cdp = await page.context().newCDPSession(page);
  // Slowed only now, so that signing in and the first load run at full speed.
  await cdp.send('Emulation.setCPUThrottlingRate', { rate });
  await page.evaluate(`new PerformanceObserver((l) => { (window.__long ??= []).push(...l.getEntries().map((e) => [Math.round(e.startTime), Math.round(e.duration)])); }).observe({ type: 'longtask' })`);
  const phase = async (name: string, work: () => Promise<void>) => {
    // Names must match exactly: "scroll,type" runs two phases, but "scroll, type" only the first,
    // as the space is kept. Unset, all run.
    if (process.env.PHASES && !process.env.PHASES.split(',').includes(name)) return;
    await page.evaluate('window.__long = []');
    await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline', 'v8.execute'] });
    if (profile === name) { await cdp.send('Profiler.enable'); await cdp.send('Profiler.setSamplingInterval', { interval: 500 }); await cdp.send('Profiler.start'); }
    const from = Date.now();
    await work();
    // The folder must exist already, since writing a file doesn't create it.
    if (profile === name) { const { profile: p } = await cdp.send('Profiler.stop'); writeFileSync(`/tmp/fleet/${name}.cpuprofile`, JSON.stringify(p)); }
    const trace = JSON.parse(String(await browser.stopTracing())) as { traceEvents: any[] };
    const long = await page.evaluate('window.__long') as number[][];
    // Thread numbers mean something only within a process, so both identify a page's main thread.
    const mains = new Set(trace.traceEvents.filter((e) => e.name === 'thread_name' && e.args.name === 'CrRendererMain').map((e) => `${e.pid} ${e.tid}`));
    // tdur is processor time in microseconds, so waiting isn't counted; hence the division by 1000
    // when printed.
    const tasks = trace.traceEvents.filter((e) => e.name === 'ThreadControllerImpl::RunTask' && e.tdur && mains.has(`${e.pid} ${e.tid}`)).sort((a, b) => b.tdur - a.tdur);
    console.log(`${name} (${Date.now() - from} ms): wall long tasks ${long.map((l) => l[1]).sort((a, b) => b! - a!).slice(0, 12).join(' ')}`);
    console.log(`   cpu ms: ${tasks.slice(0, 12).map((t) => Math.round(t.tdur / 1000)).join(' ')}  (n=${tasks.length})`);
    for (const t of tasks.slice(0, 4)) {
      // Keeps events that lie wholly within the task and take over a fifth of it: in a task of 100
      // ms, one of 30 ms is listed and one of 15 isn't.
      const inside = trace.traceEvents.filter((e) => e.pid === t.pid && e.tid === t.tid && e !== t && e.ts >= t.ts && e.ts + (e.dur ?? 0) <= t.ts + t.dur && (e.dur ?? 0) > 0.2 * t.dur);
      console.log('     ', Math.round(t.tdur / 1000), inside.map((e) => `${e.name}${e.args?.data?.type ? ':' + e.args.data.type : ''}${e.args?.data?.functionName ? ':' + e.args.data.functionName : ''} ${Math.round(e.dur / 1000)}`).slice(0, 9).join(' | '));
    }
  };
  const at = { x: 180, y: 500 };
  // Wheel events go to whatever lies under the pointer, so it is placed before the phases begin.
  await page.mouse.move(at.x, at.y);
  await phase('idle', () => pause(34000));
  await phase('scroll', async () => { for (let i = 0; i < 120; i++) { await page.mouse.wheel(0, 300); await pause(100); } });
  // The text has nine characters, so nine Backspaces empty the field again for the filters.
  await phase('type', async () => { const f = page.getByPlaceholder('Search...'); await f.click(); await f.pressSequentially('douala 12', { delay: 250 }); await pause(1500); for (let i = 0; i < 9; i++) { await f.press('Backspace'); await pause(250); } await pause(1500); });
  await phase('filter', async () => { for (const n of [/^Moving/, /^Offline/, /^Stop/, /^Alerts/, /^Littoral|^All|\d{4}$/]) { await page.getByRole('radio', { name: n }).first().click({ force: true }); await pause(1500); } });
  console.log([...new Set(errors)].slice(0, 5));
  await browser.close();
}
main().then(() => process.exit(0), (e) => { console.error(e); process.exit(1); });
