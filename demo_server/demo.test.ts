/*
 * Tests the demo server from outside, through requests and socket lines. `start` gives a server
 * with its own world and, when given a user, a signed-in session; `ask` sends raw parameters and
 * `rows` reads lists. Several tests go through steps whose order matters, such as using a token
 * before and after logging out.
 */
import { merge } from './context';
import { NOW, start, tracking } from './testing';
import { dateText, dayText } from './world/clock';

describe('signing in', () => {
  // An expired account gets its own message although the password is right; an unknown name and a
  // wrong password give the same one.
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
    // Each round spoils one of the three values and keeps the other two, so each must be checked
    // by itself.
    for (const other of [{ acc_id: 500 }, { acc_sid: 0 }, { acc_token: 'guess' }])
      expect(ask({ ...own, ...groups, ...other })).toMatchObject({ success: false });
    // The same parameters worked above, so the refusal that follows can only come from the logout.
    ask({ ...own, sys: 'DoLogout' });
    expect(ask({ ...own, ...groups })).toMatchObject({ success: false });
  });

  it('only the partner itself gets into its clients’ accounts', () => {
    const { ask, signIn } = start();
    // The name to enter with is `xusw-` and the base64 form of `client:partner`, here `100:50` for
    // client 100.
    const name = (client: number) => `xusw-${Buffer.from(`${client}:50`).toString('base64')}`;
    const into = (user: string, client: number) =>
      ask({ ...signIn(user).own, sys: 'CheckAuth', auth_u: name(client), auth_p: '-1' });
    // Three cases: the partner enters its client 100, fails at 500, and an account other than the
    // partner fails with a name of the same form.
    expect(into('partner', 100)).toMatchObject({ success: true, accid: 100, pid: 50 });
    expect(into('partner', 500)).toMatchObject({ success: false });
    expect(into('demo', 1001)).toMatchObject({ success: false });
  });

  it('a partner’s employee who has worked in a client’s account comes back as himself', () => {
    const { ask, signIn } = start();
    const enter = (own: object, account: number) =>
      ask({ ...own, sys: 'CheckAuth', auth_u: `xusw-${btoa(`${account}:50`)}`, auth_p: '-1' }) as Record<
        string,
        number
      >;
    const { token = 0, accid = 0, subid = 0 } = enter(signIn('comptable').own, 100);
    // Comes back with the token of the client's account and not the first one. `subid` 21 shows
    // that the server still knows which employee it was and does not make him the partner's owner.
    expect(enter({ acc_token: token, acc_id: accid, acc_sid: subid }, 50)).toMatchObject({ accid: 50, subid: 21 });
  });

  it('an SMS code works once, after it was asked for', () => {
    const { ask } = start();
    // The three calls differ only in their moment: before the code is requested, after it, and
    // again once it is used.
    const verify = () => ask({ sys: 'OTPVerify', phone: '690000100', code: '123456' });
    expect(verify()).toMatchObject({ success: false, message: 'CODE_EXPIRED' });
    expect(ask({ sys: 'OTPRequest', phone: '690000100' })).toMatchObject({ success: true });
    expect(verify()).toMatchObject({ success: true, accid: 100 });
    expect(verify()).toMatchObject({ success: false });
  });
});

it('counts the days of a subscription from the clock that it is given', () => {
  // 86,400,000 milliseconds are one day, so the account ends 21 days after the fixed `NOW`,
  // whatever the real date is.
  expect(start('client1').reply.expire).toBe(dayText(NOW + 21 * 86_400_000));
});

it('a selector that two tables answer is refused by its name', () => {
  // The copy holds the same selector as `table`. The selector between them occurs once, so the
  // error must name the repeated one.
  const table = { 'sys/GetMenu': () => 1 };
  expect(() => merge(table, { 'sys/GetMakes': () => 2 }, { ...table })).toThrow('"sys/GetMenu"');
});

it('what an account changes is seen by its sub-users, by no other account and in no other world', () => {
  // Reads the fourth column of the first row. The saved value comes back as the text `'7'`, the
  // untouched default as the number 12.
  const zoom = ({ ask, signIn }: ReturnType<typeof start>, user: string) =>
    (ask({ ...signIn(user).own, frm: 'DisplaySettings', task: 'get' }) as unknown[][])[0]?.[3];
  const first = start('demo');
  first.rows({ frm: 'DisplaySettings', task: 'update', zoom: 7 });
  // The first two users sign in to the world where the zoom was changed; the last `start()` makes
  // a new one, which must still have the default.
  expect([zoom(first, 'dispatcher'), zoom(first, 'guard'), zoom(start(), 'demo')]).toEqual(['7', 12, 12]);
});

describe('rights', () => {
  it('a sub-user sees its groups only and changes nothing', () => {
    const { rows, ask, own } = start('assistant');
    const seen = rows({ app: 'LocateGroups', task: 'lst', query: '%', limit: 3000, gid: 1001 });
    // A vehicle listed twice would make the set smaller than the list.
    expect(new Set(seen.map(({ vindex }) => vindex)).size).toBe(seen.length);
    expect(seen.length).toBeGreaterThan(10);
    expect(seen.length).toBeLessThan(60);
    const command = { plug: 'VehiclesCmd', package: 'hotline', task: 'runcmd', sid: 1, vindex: 101, job: 'kill' };
    expect(ask({ ...own, ...command })).toMatchObject({ success: false });
    // The vehicle itself is visible to the assistant, so the refusal above concerns the command.
    expect(rows(tracking(101))[0]).toMatchObject({ pw: { ou1: 0 } });
  });

  it('nobody sees another account’s vehicle', () => {
    expect(start('large').rows(tracking(101))).toEqual([]);
  });
});

it('the realtime socket signs in, then sends positions that agree with the list', () => {
  const { demo, clock, reply, rows } = start('demo');
  const lines: string[] = [];
  const close = jest.fn();
  const socket = demo.connect((line) => lines.push(line), close);
  socket.receive(`ACNT|100|0|${reply.session}|${reply.token}|0`);
  // `splice(0)` empties the list as it reads it, so the search below sees only lines sent after
  // the sign-in.
  expect(lines.splice(0)).toEqual(['+Ok']);
  // The clock must move before `advance`, since the position is expected to carry the new time.
  clock.now += 5000;
  demo.advance();
  const position = lines.find((line) => line.startsWith('POSITION|'));
  // The JSON may itself contain `|`, so the pieces after the index are joined again before
  // parsing.
  const [, vindex = '', ...json] = position?.split('|') ?? [];
  expect(JSON.parse(json.join('|'))).toMatchObject({
    dt: dateText(clock.now),
    lt: rows(tracking(Number(vindex)))[0]?.lt,
  });

  const stranger = demo.connect((line) => lines.push(line), close);
  stranger.receive(`ACNT|100|0|${reply.session}|guess|0`);
  // Both sockets share this mock, so one call also shows that the first socket was not closed.
  expect(close).toHaveBeenCalledTimes(1);
});
