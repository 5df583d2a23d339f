import { SocketLines } from './socket_lines';

beforeEach(() => {
  jest.useFakeTimers();
});
afterEach(() => {
  jest.useRealTimers();
});

/** Lines with every listener there is; what each was given, without the raw fields. */
function listen() {
  const lines = new SocketLines();
  const heard: unknown[] = [];
  const note = (name: string) => (event: object) => {
    heard.push([name, Object.fromEntries(Object.entries(event).filter(([key]) => key !== 'raw'))]);
  };
  lines.onPosition(note('position'));
  lines.onTracking(note('tracking'));
  lines.onAlarm(note('alarm'));
  lines.onTask(note('task'));
  lines.onVideo(note('video'));
  lines.onPicture(note('picture'));
  lines.onXUpdate(note('update'));
  lines.onStreamReady(note('stream'));
  lines.onChat(note('chat'));
  lines.onRide(note('ride'));
  lines.onLogout(() => heard.push('logout'));
  const say = (line: string) => lines.dispatch(line.split('|')[0] ?? '', line.split('|'), line);
  return { lines, heard, say };
}

test.each([
  ['POSITION|12|{"vindex":9,"loc":"A|B","spe":40}', ['position', { vindex: 12, loc: 'A|B', spe: 40 }]],
  ['TRACKING|12 |{}', ['tracking', { vindex: 12 }]],
  ['POSITION|x|{"spe":40}', undefined],
  ['POSITION|12|{"spe":', undefined],
  ['POSITION|12|[1]', undefined],
  [
    'ALARM|301|Truck|2026-01-02 14:07:09|Road|85.6|Ann|Zone|4.05|9.7|80|Slow',
    [
      'alarm',
      {
        alarmType: '301',
        tag: 'Truck',
        date: '2026-01-02 14:07:09',
        location: 'Road',
        speed: 85.6,
        driver: 'Ann',
        zone: 'Zone',
        lat: 4.05,
        lng: 9.7,
        maxsp: 80,
        message: 'Slow',
      },
    ],
  ],
  ['VIDEO|a.mp4|Truck|today', ['video', { file: 'a.mp4', tag: 'Truck', date: 'today' }]],
  ['PICTURE|a.jpg', ['picture', { file: 'a.jpg', tag: '', date: '' }]],
  ['XUPDATE|x|Vehicles|reload', ['update', { userId: 0, storeFamily: 'Vehicles', task: 'reload' }]],
  [
    'STREAM_READY|86|0|s1|http://flv|http://hls|',
    ['stream', { imei: '86', channel: 1, server: 's1', flvUrl: 'http://flv', hlsUrl: 'http://hls', mode: 'LIVE' }],
  ],
  ['TASK|DUE|4|Oil|a|b', ['task', { notificationType: 'DUE', taskId: 4, taskName: 'Oil', message: 'a|b' }]],
  ['CHAT|SEND|5|6|hi|there', ['chat', { type: 'SEND' }]],
  [
    'RIDE|ACCEPTED|44|7|Ben|LT 1|6',
    ['ride', { type: 'ACCEPTED', rideId: 44, driverId: 7, driverName: 'Ben', vehicleTag: 'LT 1', etaMinutes: 6 }],
  ],
  ['RIDE|CANCELLED|44|driver', ['ride', { type: 'CANCELLED', rideId: 44, by: 'driver', reason: '' }]],
  ['LOGOUT', 'logout'],
  ['UNKNOWN|1', undefined],
])('%s', (line, expected) => {
  const { lines, heard, say } = listen();
  const raw = jest.fn();
  lines.onRaw(raw);
  say(line);
  expect(heard).toEqual(expected === undefined ? [] : [expected]);
  expect(raw).toHaveBeenCalledWith(line.split('|')[0], line.split('|'), line);
});

test('a repeated ride line is heard again only after two minutes', () => {
  const { heard, say } = listen();
  say('RIDE|STATUS|44|near|MID:a');
  jest.advanceTimersByTime(119_999);
  say('RIDE|STATUS|44|near|MID:a');
  say('RIDE|STATUS|44|near');
  expect(heard).toHaveLength(2);
  jest.advanceTimersByTime(1);
  say('RIDE|STATUS|44|near|MID:a');
  expect(heard).toHaveLength(3);
  for (let id = 0; id < 600; id++) say(`RIDE|STATUS|44|near|MID:${id}`);
  expect(heard).toHaveLength(603);
});

test('a failing listener keeps nothing from the others, and a removed one hears no more', () => {
  const { lines, heard, say } = listen();
  const reported = jest.spyOn(console, 'error').mockImplementation(() => {});
  const order: string[] = [];
  lines.onAlarm(() => {
    order.push('first');
    removeLast();
    throw new Error('broken');
  });
  lines.onAlarm(() => order.push('second'));
  const removeLast = lines.onAlarm(() => order.push('last'));
  say('ALARM|301');
  expect(order).toEqual(['first', 'second']);
  expect(heard).toHaveLength(1);
  expect(reported).toHaveBeenCalledTimes(1);
  reported.mockRestore();
});
