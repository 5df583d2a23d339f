/** What the measurements of the live fleet share. */
import type { Page, WebSocketRoute } from 'playwright-core';

export function judge(name: string, value: number, limit: number, unit = '') {
  const isGood = value <= limit;
  if (!isGood) process.exitCode = 1;
  console.log(`${name}: ${Math.round(value)}${unit} (limit ${limit}${unit})${isGood ? '' : '  TOO MUCH'}`);
}

export interface Vehicle {
  vindex: number;
  lt: number;
  lg: number;
}

/** Lets everything through but the server's own positions; gives the way to send others. */
export async function holdSocket(page: Page) {
  let held: WebSocketRoute | undefined;
  await page.routeWebSocket(/WebNotifyer/, (route) => {
    held = route;
    const upstream = route.connectToServer();
    upstream.onMessage((message) => {
      if (!/^(POSITION|TRACKING)/.test(String(message))) route.send(message);
    });
  });
  return () => {
    if (!held) throw new Error('The page has no socket.');
    return held;
  };
}

/** The vehicles as the server first tells the page. */
export async function readFleet(page: Page): Promise<Vehicle[]> {
  const reply = await page.waitForResponse(
    (response) => /task=lst/.test(response.url()) && /LocateGroups/.test(response.url()),
  );
  const { rows } = (await reply.json()) as { rows: Vehicle[] };
  return rows;
}

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  tdur?: number;
  args: { name?: string };
}

/** Milliseconds of work in the page's longest task, a frame with its layout among them; what other programs take doesn't count. */
export function longestTask(trace: Buffer) {
  const { traceEvents } = JSON.parse(String(trace)) as { traceEvents: TraceEvent[] };
  const threadOf = ({ pid, tid }: TraceEvent) => `${pid} ${tid}`;
  const isPage = (event: TraceEvent) => event.name === 'thread_name' && event.args.name === 'CrRendererMain';
  const pages = new Set(traceEvents.filter(isPage).map(threadOf));
  const tasks = traceEvents.filter((event) => event.tdur !== undefined && pages.has(threadOf(event)));
  if (!tasks.length) throw new Error('The trace holds nothing of the page.');
  return tasks.reduce((longest, { tdur = 0 }) => Math.max(longest, tdur / 1000), 0);
}
