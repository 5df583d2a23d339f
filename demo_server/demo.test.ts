import { createDemo } from './answer';
import { merge } from './context';
import { dateText, dayText } from './world/clock';

const NOW = new Date(2026, 2, 11, 10, 30, 0).getTime();

/** A demonstration with a clock of its own and a caller that keeps its credentials, as the application does. */
function start(name?: string) {
  const clock = { now: NOW };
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

const tracking = (id: number) => ({ app: 'LocateGroups', task: 'tracking', id });

describe('signing in', () => {
  it.each([
    ['demo', 'wrong', 'login'],
    ['nobody', 'demo', 'login'],
    ['expired', 'demo', 'expired'],
  ])('%s with %s is refused: %s', (user, password, msg) => {
    expect(start().signIn(user, password).reply).toEqual({ success: false, errors: { msg } });
  });

  it('a token counts only with the account and the sub-user that it was given to', () => {
    const { ask, signIn } = start();
    const { own } = signIn('assistant');
    const groups = { app: 'LocateGroups', task: 'grp' };
    expect(ask({ ...own, ...groups })).toHaveProperty('rows');
    for (const other of [{ acc_id: 500 }, { acc_sid: 0 }, { acc_token: 'guess' }])
      expect(ask({ ...own, ...groups, ...other })).toMatchObject({ success: false });
    ask({ ...own, sys: 'DoLogout' });
    expect(ask({ ...own, ...groups })).toMatchObject({ success: false });
  });

  it('only the partner itself gets into its clients’ accounts', () => {
    const { ask, signIn } = start();
    const name = (client: number) => `xusw-${Buffer.from(`${client}:50`).toString('base64')}`;
    const into = (user: string, client: number) =>
      ask({ ...signIn(user).own, sys: 'CheckAuth', auth_u: name(client), auth_p: '-1' });
    expect(into('partner', 100)).toMatchObject({ success: true, accid: 100, pid: 50 });
    expect(into('partner', 500)).toMatchObject({ success: false });
    expect(into('demo', 1001)).toMatchObject({ success: false });
  });

  it('an SMS code works once, after it was asked for', () => {
    const { ask } = start();
    const verify = () => ask({ sys: 'OTPVerify', phone: '690000100', code: '123456' });
    expect(verify()).toMatchObject({ success: false, message: 'CODE_EXPIRED' });
    expect(ask({ sys: 'OTPRequest', phone: '690000100' })).toMatchObject({ success: true });
    expect(verify()).toMatchObject({ success: true, accid: 100 });
    expect(verify()).toMatchObject({ success: false });
  });
});

it('counts the days of a subscription from the clock that it is given', () => {
  expect(start('client1').reply.expire).toBe(dayText(NOW + 21 * 86_400_000));
});

it('a selector that two tables answer is refused by its name', () => {
  const table = { 'sys/GetMenu': () => 1 };
  expect(() => merge(table, { 'sys/GetMakes': () => 2 }, { ...table })).toThrow('"sys/GetMenu"');
});

it('what an account changes is seen by its sub-users, by no other account and in no other world', () => {
  const zoom = ({ ask, signIn }: ReturnType<typeof start>, user: string) =>
    (ask({ ...signIn(user).own, frm: 'DisplaySettings', task: 'get' }) as unknown[][])[0]?.[3];
  const first = start('demo');
  first.rows({ frm: 'DisplaySettings', task: 'update', zoom: 7 });
  expect([zoom(first, 'dispatcher'), zoom(first, 'guard'), zoom(start(), 'demo')]).toEqual(['7', 12, 12]);
});

describe('rights', () => {
  it('a sub-user sees its groups only and changes nothing', () => {
    const { rows, ask, own } = start('assistant');
    const seen = rows({ app: 'LocateGroups', task: 'lst', query: '%', limit: 3000, gid: 1001 });
    expect(new Set(seen.map(({ vindex }) => vindex)).size).toBe(seen.length);
    expect(seen.length).toBeGreaterThan(10);
    expect(seen.length).toBeLessThan(60);
    const command = { plug: 'VehiclesCmd', package: 'hotline', task: 'runcmd', sid: 1, vindex: 101, job: 'kill' };
    expect(ask({ ...own, ...command })).toMatchObject({ success: false });
    expect(rows(tracking(101))[0]).toMatchObject({ pw: { ou1: 0 } });
  });

  it('nobody sees another account’s vehicle', () => {
    expect(start('large').rows(tracking(101))).toEqual([]);
  });
});

describe('the fleet', () => {
  it('shows every status class at any hour', () => {
    const { clock, rows } = start('demo');
    for (const hour of [0, 7, 13, 21]) {
      clock.now = NOW + hour * 3_600_000;
      const classes = new Set(rows({ app: 'LocateGroups', task: 'lst', limit: 3000 }).map(({ spcss }) => spcss));
      for (const one of ['play', 'pause', 'playu', 'pauseu', 'playb', 'pauseb'])
        expect(classes).toContain(`trk_${one}`);
    }
  });

  it('was where its history says, also after its engine was cut for a while', () => {
    const { clock, rows } = start('demo');
    const order = (job: string) =>
      rows({ plug: 'VehiclesCmd', package: 'hotline', task: 'runcmd', sid: 1, vindex: 101, job });
    const seen: Record<string, unknown>[] = [];
    for (let minute = 0; minute < 40; minute++) {
      clock.now += 1;
      if (minute === 10) order('kill');
      if (minute === 20) order('unkill');
      clock.now += 59_999;
      const { lt, lg, spe, odo, dt } = rows(tracking(101))[0] ?? {};
      seen.push({ lat: lt, lng: lg, spe, odo, dt });
    }
    const day = dayText(NOW);
    const points = rows({ app: 'PlayBack', task: 'lst', id: 101, date1: `${day} 10:30:00`, date2: `${day} 11:59:59` });
    const byTime = new Map(points.map((point) => [point.dt, point]));
    const compared = seen.filter(({ dt }) => byTime.has(dt as never));
    expect(compared.length).toBeGreaterThan(15);
    for (const state of compared) expect(byTime.get(state.dt as never)).toMatchObject(state);
    expect(new Set(seen.slice(10, 20).map(({ odo }) => odo)).size).toBe(1);
    expect(seen[39]?.odo).toBeGreaterThan(seen[19]?.odo as number);
  });

  it('drives the trips that it reports, and the next day begins where the last one ended', () => {
    const { rows } = start('demo');
    const day = dayText(NOW - 86_400_000);
    const trips = rows({
      app: 'Trace',
      task: 'trace',
      vindex: 110,
      date1: day,
      time1: '00:00',
      date2: day,
      time2: '23:59',
      stperiod: 5,
    });
    expect(trips.length).toBeGreaterThan(5);
    trips.slice(1).forEach((trip, index) => {
      const before = trips[index];
      expect(trip.strMileage).toBeCloseTo(before?.stopMileage ?? 0, 0);
      expect(trip.startLat).toBeCloseTo(before?.stopLat ?? 0, 4);
    });
  });
});

it('the realtime socket signs in, then sends positions that agree with the list', () => {
  const { demo, clock, reply, rows } = start('demo');
  const lines: string[] = [];
  const close = jest.fn();
  const socket = demo.connect((line) => lines.push(line), close);
  socket.receive(`ACNT|100|0|${reply.session}|${reply.token}|0`);
  expect(lines.splice(0)).toEqual(['+Ok']);
  clock.now += 5000;
  demo.advance();
  const position = lines.find((line) => line.startsWith('POSITION|'));
  const [, vindex = '', ...json] = position?.split('|') ?? [];
  expect(JSON.parse(json.join('|'))).toMatchObject({
    dt: dateText(clock.now),
    lt: rows(tracking(Number(vindex)))[0]?.lt,
  });

  const stranger = demo.connect((line) => lines.push(line), close);
  stranger.receive(`ACNT|100|0|${reply.session}|guess|0`);
  expect(close).toHaveBeenCalledTimes(1);
});
