/** For random tests: a line that loses and delays, before a server that writes otherwise than it was written to. */
import { isRecord, parseJson } from './server/read';
import { RequestFailed, type Wire, type WireReply, type WireRequest } from './server/wire';

/** Repeats: the same seed gives the same numbers. */
export function dice(seed: number) {
  let last = (seed * 7919) % 2147483647;
  const random = () => (last = (last * 16807) % 2147483647) / 2147483647;
  return { random, any: <T>(all: readonly T[]) => all[Math.floor(random() * all.length)]! };
}

const good = ['answers'] as const;
/** `never`: the request is lost; `unheard`: its answer is. What hangs does so for as long as the client waits. */
const FATES = [
  ...good,
  ...good,
  ...good,
  'never',
  'unheard',
  'hangs for nothing',
  'hangs',
  'says nothing',
  'fails',
] as const;

const NOTHING = ['', '<br />\n<b>Fatal error</b>: Uncaught Error', '<html><body>Bad gateway</body></html>'];

interface Line {
  dice: ReturnType<typeof dice>;
  /** Only what this is true for can go wrong; the rest is merely slow. */
  isChange: (address: string) => boolean;
  /** Comes after a change has arrived or got lost, and before its sender learns of either. */
  between?: () => void;
  onFault?: () => void;
}

export function badLine(server: Wire, { dice: { random, any }, isChange, between, onFault }: Line): Wire {
  const pass = (ms: number) => new Promise((done) => setTimeout(done, ms));
  return {
    ...server,
    async send(request: WireRequest): Promise<WireReply> {
      const isQuestion = !isChange(`${request.url}&${String(request.body)}`);
      // Half of the lines are slow, and nobody is told that nothing can be saved for that.
      const delay = random() < 0.5 ? random() * 500 : 8000 + random() * 18_000;
      const fate = isQuestion && random() < 0.9 ? 'answers' : any(FATES);
      if (fate !== 'answers') onFault?.();
      const isLost = fate === 'never' || fate === 'hangs for nothing' || fate === 'fails';
      const reply = isLost ? undefined : await server.send(request);
      if (!isQuestion) between?.();
      if (fate.startsWith('hangs')) await pass(request.timeout);
      else await pass(reply ? delay : random() * 3000);
      if (fate === 'fails' || fate === 'says nothing') return { status: 200, headers: {}, body: any(NOTHING) };
      if (!reply || fate !== 'answers') throw new RequestFailed('Connection error');
      return reply;
    },
  };
}

/** Writes a reply as another server does: numbers as texts, and empty fields as null or not at all. */
export function rewritten(reply: unknown, { random }: Pick<ReturnType<typeof dice>, 'random'>): unknown {
  const [asTexts, emptyAs] = [random() < 0.5, random() < 0.5 ? null : undefined];
  const rewrite = (value: unknown): unknown => {
    if (Array.isArray(value)) return value.map(rewrite);
    if (isRecord(value)) return Object.fromEntries(Object.entries(value).map(([name, one]) => [name, rewrite(one)]));
    if (value === '') return emptyAs;
    return asTexts && typeof value === 'number' ? String(value) : value;
  };
  return typeof reply === 'string' ? JSON.stringify(rewrite(parseJson(reply) ?? reply)) : rewrite(reply);
}

/** As a server gives it back that keeps two decimals and one kind of apostrophe, within texts too. */
export const inShort = (reply: string) =>
  reply.replace(/\d+\.\d{3,}/g, (amount) => String(Number(Number(amount).toFixed(2)))).replaceAll('’', "'");
