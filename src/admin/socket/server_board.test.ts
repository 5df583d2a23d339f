import { ServerBoard } from './server_board';

let board: ServerBoard;

beforeEach(() => {
  jest.useFakeTimers();
  board = new ServerBoard();
});
afterEach(() => {
  jest.useRealTimers();
});

function after(...lines: string[]) {
  for (const line of lines) board.read(line);
  jest.advanceTimersByTime(100);
  return board.getSnapshot();
}

const device = (vindex: number, tag: string, socket: string | number = 7) =>
  `--*;86${vindex};2026-05-04 10:00;56;T1;${tag};Ann;Douala;${vindex};2026-05-04 09:00;5001;;${socket}`;

test('each kind of device line has its own order; the newest decides every field but the place', () => {
  after(device(2, 'Two'), device(1, 'One', -1), device(3, 'Three', 'none'), device(0, 'Nobody'));
  expect(after().vehicles).toMatchObject([
    { vindex: 2, serial: '862', port: '5001', userid: 56, username: 'Ann', location: 'Douala', linked: true },
    { vindex: 1, lastupd: '2026-05-04 10:00', lastcnt: '2026-05-04 09:00', sckid: -1, linked: false },
    { vindex: 3, sckid: -1, linked: false },
  ]);
  after(
    '*--861;5002;10:01;9;57;T2;data;Uno;Ben;Edea;1;10:00',
    '*--862;5002;10:01;-1;57;T2;data;Dos;Ben;Edea;2;10:00',
    '--+ 864;5003;10:02;8;data;Four;T3;58;Cleo;Limbe;4;10:02',
  );
  expect(after().vehicles).toMatchObject([
    { tag: 'Two' },
    { vindex: 1, serial: '861', model: 'T2', userid: 57, sdata: 'data', tag: 'Uno', username: 'Ben', linked: true },
    { tag: 'Three' },
    { vindex: 4, serial: '864', model: 'T3', userid: 58, sdata: 'data', tag: 'Four', username: 'Cleo', linked: true },
  ]);
});

test('servers are listed by name, with a count that may come before them', () => {
  const { servers, totalConnected } = after(
    '***CNT=10.0.0.9:12',
    '***CNT=10.0.0.5:30:x',
    '+++SVR 10.0.0.9 éa [Online]',
    '+++SVR 10.0.0.5 Zoe [Offline]',
    '+++CPU 10.0.0.5 x 42%',
    '+++RAM 10.0.0.5 used: 512 MB',
    '+++RAM 10.0.0.5 total free: 900 MB',
    '+++SVR',
    '***CNT=0',
    '***CNT=many',
  );
  expect(servers).toEqual([
    { ip: '10.0.0.9', name: 'éa', online: true, count: 12 },
    { ip: '10.0.0.5', name: 'Zoe', online: false, count: 30, cpu: 42, ramUsed: '512 MB', ramTotalFree: '900 MB' },
  ]);
  expect(totalConnected).toBe(42);
  expect(after('***CNT=7').totalConnected).toBe(7);
});

test('a unit is listed once, the newest first, and at most 200 are', () => {
  const units = Array.from({ length: 201 }, (_, at) => `***FAILED=${at}|T1|Ann|CM`);
  const { failedLogins } = after(...units, '***FAILED=1|T2', '***FAILED=|T1', '***AIRTIMECHECK=9|T1');
  expect(failedLogins).toHaveLength(200);
  expect(failedLogins[0]?.unitId).toBe('200');
  expect(failedLogins.at(-1)).toEqual({ unitId: '1', devType: 'T1', accName: 'Ann', accCountry: 'CM' });
  expect(board.getSnapshot().airtimeChecks).toEqual([{ unitId: '9', devType: 'T1' }]);
});

test('what the server does not know is left out, whatever word it has for that', () => {
  const { vehicles, servers, failedLogins } = after(
    '--*;861;undefined;56;null;null;NaN;Douala;1;null;5001;;7',
    '***FAILED=9|null|Ann|null',
    '***FAILED=null|T1',
    '+++SVR 10.0.0.5 null [Online]',
    '+++RAM 10.0.0.5 used: null MB',
  );
  expect(vehicles).toMatchObject([{ tag: '', model: '', username: '', lastupd: '', lastcnt: '', serial: '861' }]);
  expect(failedLogins).toEqual([{ unitId: '9', devType: '', accName: 'Ann', accCountry: '' }]);
  expect(servers).toMatchObject([{ name: '10.0.0.5', online: true, ramUsed: '' }]);
});

test("a plug-in's new total takes the place of the old one", () => {
  const { systemStatus } = after('***PLUG=Mail =3', '***DRV=T1', '***PLUG=Mail=4', '***STS==5', '***TOT=9');
  expect(systemStatus).toEqual([
    { type: 'PLUG', name: 'Mail', total: 4, active: true },
    { type: 'DRV', name: 'T1', total: 0, active: true },
  ]);
});

test('a full console is emptied whole', () => {
  for (let line = 0; line < 8000; line++) board.pushConsole('12|ok');
  expect(after()).toMatchObject({ consoleBytes: 48_000, console: { length: 8000 } });
  board.pushConsole('one more');
  expect(after()).toMatchObject({ consoleBytes: 0, console: [] });
  board.pushConsole('x'.repeat(524_286));
  expect(after().console).toHaveLength(1);
  board.pushConsole('');
  expect(after().console).toEqual([]);
});

test('a burst of lines is published a few times, and what has not changed stays the same object', () => {
  const told = jest.fn();
  board.subscribe(told);
  for (let vindex = 1; vindex <= 3000; vindex++) {
    board.read(device(vindex, 'Truck'));
    if (vindex % 10 === 0) jest.advanceTimersByTime(1);
  }
  jest.advanceTimersByTime(100);
  expect(told).toHaveBeenCalledTimes(4);
  const before = board.getSnapshot();
  expect(before.vehicles).toHaveLength(3000);

  jest.advanceTimersByTime(1000);
  const { vehicles, console: lines } = after(device(1, 'Truck'), device(2, 'Van'), '***FAILED=86|T1');
  expect(vehicles.filter((vehicle, at) => vehicle !== before.vehicles[at])).toMatchObject([{ tag: 'Van' }]);
  expect(lines).toBe(before.console);
  expect(after('***FAILED=87|T1').vehicles).toBe(vehicles);
  told.mockClear();
  after(device(1, 'Truck'));
  expect(told).not.toHaveBeenCalled();
});
