import { createDemo } from './answer';

export const NOW = new Date(2026, 2, 11, 10, 30, 0).getTime();

/** A demonstration with a clock of its own and a caller that keeps its credentials, as the application does. */
export function start(name?: string, now = NOW) {
  const clock = { now };
  const demo = createDemo({ now: () => clock.now });
  const ask = (params: Record<string, string | number>) =>
    demo.answer({
      method: 'GET',
      path: '/Helper',
      params: Object.fromEntries(Object.entries(params).map(([key, value]) => [key, String(value)])),
    }).body;
  const signIn = (user: string, password = 'demo') => {
    const reply = ask({ sys: 'CheckAuth', auth_u: user, auth_p: password }) as Record<string, string>;
    return { reply, own: { acc_token: reply.token ?? '', acc_id: reply.accid ?? '', acc_sid: reply.subid ?? '' } };
  };
  const { own, reply } = name ? signIn(name) : { own: {}, reply: {} as Record<string, string> };
  const rows = (params: Record<string, string | number>) =>
    (ask({ ...own, ...params }) as { rows: Record<string, never>[] }).rows;
  return { clock, demo, ask, signIn, own, reply, rows };
}

export const tracking = (id: number) => ({ app: 'LocateGroups', task: 'tracking', id });
