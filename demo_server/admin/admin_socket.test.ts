/*
 * Drives the administration socket against a demo world whose clock moves only when a test moves
 * it. Each case signs somebody in, sends lines and compares the answers, and what comes later
 * appears only after the clock has been advanced second by second. Two cases open an ordinary
 * socket of the same demo beside it, to see what staff commands do to the reports and alarms of
 * the fleet.
 */
import { start } from '../testing';

function open(user: string) {
  const demo = start(user);
  const heard: string[] = [];
  const close = jest.fn();
  const socket = demo.demo.connect((line) => heard.push(line), close, 'wss://fleet.example/ws/WebClient');
  const { accid, session, subid, token } = demo.reply;
  // Both helpers empty the one array that the socket writes to, then return a copy, so a result
  // holds just the lines of its own step.
  const say = (line: string) => {
    heard.length = 0;
    socket.receive(line);
    return [...heard];
  };
  const wait = (seconds: number) => {
    heard.length = 0;
    // Goes second by second because advance() compares links with the last call: one jump of 12 s
    // would step over a gap of 8 s and miss that the tracker was gone.
    for (let second = 0; second < seconds; second++) {
      demo.clock.now += 1000;
      demo.demo.advance();
    }
    return [...heard];
  };
  return { ...demo, accid, close, heard, say, wait, credentials: `${session}|${accid}|${subid}|${token}` };
}

function enter(user: string) {
  const client = open(user);
  client.say(`uid:${client.accid}`);
  expect(client.say(`jsession:${client.credentials}`)).toEqual([expect.stringMatching(/^\+OK Welcome/)]);
  return client;
}

it('lets in whoever is signed in, and nobody else', () => {
  const client = open('demo');
  expect(client.heard).toEqual(['login:']);
  expect(client.say('MLIST;100')).toEqual(['login:']);
  expect(client.say('uid:1')).toEqual(['Password for user 1:']);
  // The credentials are valid, but account 1 was named before, and the two have to agree.
  expect(client.say(`jsession:${client.credentials}`)).toEqual(['+ERROR Access denied']);
  expect(client.close).toHaveBeenCalledTimes(1);

  const { ask, close, own, wait } = enter('demo');
  ask({ ...own, sys: 'DoLogout' });
  // A logout doesn't reach the socket by itself; the next advance() finds the session ended and
  // closes it.
  wait(1);
  expect(close).toHaveBeenCalledTimes(1);
});

it.each([
  ['demo', 100, 60],
  ['assistant', 100, 40],
  ['demo', 500, 0],
  ['partner', 1001, 3],
  ['partner', 500, 0],
  // Only stands in the books.
  ['admin', 20_004, 2],
])('%s asks for the trackers of account %d and is told of %d', (user, account, count) => {
  const lines = enter(user).say(`MLIST;${account}`);
  expect(lines.filter((line) => line.startsWith('--*;'))).toHaveLength(count);
});

it('a tracker whose link is closed goes, and comes back by itself with a new one', () => {
  const { say, wait } = enter('demo');
  // In a list line field 8 is the tracker's index and field 12 its connection number; in the two
  // other kinds they are fields 10 and 3.
  const listed = say('MLIST;100').find((line) => line.split(';')[8] === '106');
  expect(say('mdisconnect;106')).toEqual(['106|+OK link closed']);
  const ofIt = wait(12).filter((line) => line.split(';')[10] === '106');
  expect(ofIt.map((line) => line.slice(0, 3))).toEqual(['--+', '*--']);
  expect(ofIt[0]?.split(';')[3]).toBe('-1');
  expect(ofIt[1]?.split(';')[3]).not.toBe(listed?.split(';')[12]);
});

it.each([
  ['demo', 'MUCM;OUTPUT_SET;108;n=2;state=1', 'UCM OUTPUT_SET 108 +OK output 2 is on'],
  ['demo', 'MUCM;OUTPUT_SET;108;n=9;state=1', 'UCM Error: OUTPUT_SET → 108 n must be 1 to 4'],
  ['demo', 'MUCM;STATUS;103', 'UCM Error: device → 103 is not connected'],
  ['assistant', 'MUCM;REBOOT;101', 'UCM Error: you may not send commands'],
  ['demo', 'mcmd;101#SET@@A', '101|+OK SET stored'],
  ['demo', 'mposition;500001', '500001|ERROR: unknown device'],
  ['demo', 'MREBOOTALL', 'ERROR: only the operator may do this'],
])('%s sends %s and reads %s', (user, line, answer) => {
  const { say, wait } = enter(user);
  // Device answers are due after 1.5 s, so the second step of the clock brings them.
  expect([...say(line), ...wait(2)]).toContain(answer);
});

it('a tracker that restarts reports nothing until it is back', () => {
  const { demo, reply, say, wait } = enter('demo');
  let told: string[] = [];
  const realtime = demo.connect((line) => told.push(line), jest.fn());
  realtime.receive(`ACNT|100|0|${reply.session}|${reply.token}|0`);
  const reportsIn = (seconds: number) => {
    told = [];
    wait(seconds);
    return told.filter((line) => line.startsWith('TRACKING|106|')).length;
  };
  say('MUCM;CAPJSON;106');
  expect(reportsIn(5)).toBe(5);
  say('MUCM;REBOOT;106');
  // The restart keeps the tracker away until 21.5 s after the command, so 20 s stay silent and the
  // reports return within the next 10.
  expect(reportsIn(20)).toBe(0);
  expect(reportsIn(10)).toBeGreaterThan(5);
});

it('whoever tests a tracker sees its SOS button pressed, and that of another vehicle before', () => {
  const { demo, reply, say, wait } = enter('demo');
  const told: string[] = [];
  const realtime = demo.connect((line) => told.push(line), jest.fn());
  realtime.receive(`ACNT|100|0|${reply.session}|${reply.token}|0`);
  const [answer = ''] = say('MUCM;CAPJSON;106');
  expect(JSON.parse(answer.replace('UCMCAP 106 ', ''))).toMatchObject({ driver: 'DV' });
  // The other vehicle's button is due after 15 s and the tested one's after 35 s, so 40 s cover
  // both.
  wait(40);
  const pressed = told.filter((line) => line.startsWith('ALARM|307|')).map((line) => line.split('|')[2]);
  expect(pressed).toEqual(['LT 101 AA CAM', 'LT 106 BV_CAM']);
});
