import { fireEvent, screen } from '@testing-library/react-native';

import { MAY_EXIST } from '@/core/server/failure_texts';
import { useDemoServer } from '@/core/testing';
import { fakeNavigation, press, show, type, wait } from '@/kit/testing';

import { listWorkers } from '../api/attendance';
import { AttendanceScreen } from './attendance_screen';
import { punchEntry } from './enter_punch';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const saved = () => server.asked(({ params }) => params.plug === 'AttendanceEdit');

const anybody = async () => (await listWorkers({ start: 0, limit: 1 })).rows[0]!.id;

/** It arrives, but neither its answer nor the look for it afterwards comes through. */
async function lost(send: () => Promise<void>) {
  server.demo.faults.calls = { 'AttendanceEdit/save': 'losing', 'Attendance/list': 'dropping' };
  await expect(send()).rejects.toThrow();
  server.demo.faults.calls = {};
}

async function open() {
  await server.signIn();
  server.reply('Workers', {
    rows: [
      { id: '5', fullname: 'Awa Ndi', matricule: null, badge_number: 'B-77' },
      { id: 6, fullname: null, matricule: 'M6', badge_number: null },
    ],
  });
  const { Provider } = fakeNavigation();
  await show(
    <Provider>
      <AttendanceScreen />
    </Provider>,
  );
  await wait(500);
}

test('a punch after midnight belongs to the new day, which then shows', async () => {
  jest.setSystemTime(new Date(2027, 0, 5, 23, 50));
  await open();
  expect(server.asked('Attendance').at(-1)?.params.date_from).toBe('2027-01-05');
  expect(server.asked('Workers')).toEqual([]);
  await press('Add');
  type('Search worker...', ' b-7 ');
  await wait(500);
  expect(screen.queryByText('M6')).toBeNull();
  jest.setSystemTime(new Date(2027, 0, 6, 0, 5, 9));
  fireEvent.press(screen.getByRole('checkbox', { name: /Awa Ndi/ }));
  type('Search worker...', 'm6');
  await wait(500);
  // The list no longer shows whose punch it is, and the sheet was opened a quarter of an hour ago.
  expect(screen.getByText('IN · Awa Ndi · 06/01/2027 00:05')).toBeTruthy();
  server.reply('AttendanceEdit', { success: true });
  await press('Save');
  expect(saved()[0]?.params).toMatchObject({
    worker_id: '5',
    punch_date: '2027-01-06',
    punch_hour: '00:05:09',
    io_type: 'IN',
    source: 'MANUAL',
  });
  expect(server.asked('Attendance').at(-1)?.params.date_from).toBe('2027-01-06');
  expect(screen.queryByText('New punch')).toBeNull();
});

async function openNewPunch() {
  await server.signIn();
  const { Provider } = fakeNavigation();
  await show(
    <Provider>
      <AttendanceScreen />
    </Provider>,
  );
  await press('Add');
}

test('somebody behind the first thousand workers can be punched in', async () => {
  const first = Array.from({ length: 1000 }, (_, at) => ({ id: at + 1, fullname: `Worker ${at}` }));
  server.reply('Workers', { rows: first });
  server.reply(({ params }) => params.plug === 'Workers' && params.start === '1000', {
    rows: [{ id: 1001, fullname: 'Awa Ndi' }],
  });
  await openNewPunch();
  type('Search worker...', 'awa');
  await wait(500);
  fireEvent.press(screen.getByRole('checkbox', { name: /Awa Ndi/ }));
  server.reply('AttendanceEdit', { success: true });
  await press('Save');
  expect(saved()[0]?.params).toMatchObject({ worker_id: '1001' });
});

test('a punch whose answer is lost is entered once', async () => {
  await openNewPunch();
  fireEvent.press(screen.getAllByRole('checkbox')[0]!);
  // The first look at the day's punches fails too.
  server.demo.faults.mode = 'losing';
  server.demo.faults.calls['Attendance/list'] = 'dropping';
  await press('Save');
  await wait(5000);
  expect(screen.getByText(MAY_EXIST)).toBeTruthy();
  server.demo.faults.calls = {};
  await press('OK', 'Save');
  expect(screen.queryByText('New punch')).toBeNull();
  expect(saved()).toHaveLength(1);
});

test('who went and comes back within minutes is entered, though the answer to his first coming was lost', async () => {
  await server.signIn();
  const enter = punchEntry();
  const worker_id = await anybody();
  const at = (io_type: 'IN' | 'OUT', minute: number) => {
    jest.setSystemTime(new Date(2026, 0, 5, 8, minute));
    return enter({ worker_id, io_type, punch_date: '2026-01-05', punch_hour: `08:0${minute}:00` });
  };
  const first = lost(() => at('IN', 0));
  await wait(5000);
  await first;
  await at('OUT', 2);
  await at('IN', 4);
  expect(saved().map(({ params }) => params.punch_hour)).toEqual(['08:00:00', '08:02:00', '08:04:00']);
  // A going that got no answer may have been entered, too.
  const second = lost(() => at('OUT', 5));
  await wait(5000);
  await second;
  await at('IN', 6);
  await at('OUT', 7);
  expect(saved()).toHaveLength(6);
});

test('who comes back in the afternoon is entered, though the morning’s answer was lost', async () => {
  await server.signIn();
  const enter = punchEntry();
  const punch = { worker_id: await anybody(), io_type: 'IN', punch_date: '2026-01-05' } as const;
  jest.setSystemTime(new Date(2026, 0, 5, 8));
  const morning = lost(() => enter({ ...punch, punch_hour: '08:00:00' }));
  await wait(5000);
  await morning;
  jest.setSystemTime(new Date(2026, 0, 5, 14));
  await enter({ ...punch, punch_hour: '14:00:00' });
  expect(saved()).toHaveLength(2);
});

test.each<[string, unknown, number]>([
  ['Suspended.', { success: false, message: 'Suspended.' }, 200],
  ['Update failed.', { success: false }, 200],
  ['The server did not answer, and it may have been saved. Check the list before saving it again.', '', 503],
])('"%s" is told, and the sheet keeps the choice', async (told, reply, status) => {
  await open();
  await press('Add');
  expect(screen.getByRole('button', { name: 'Save' })).toBeDisabled();
  fireEvent.press(screen.getByRole('radio', { name: 'OUT' }));
  fireEvent.press(screen.getByRole('checkbox', { name: /M6/ }));
  server.reply('AttendanceEdit', reply, status);
  await press('Save');
  expect(screen.getByText(told)).toBeTruthy();
  await press('OK');
  expect(screen.getByRole('checkbox', { name: /M6/ })).toBeChecked();
  expect(saved()).toHaveLength(1);

  server.reply('AttendanceEdit', { success: '1' });
  await press('Save', 'Add');
  expect(saved()[1]?.params).toMatchObject({ worker_id: '6', io_type: 'OUT' });
  expect(screen.getByRole('radio', { name: 'OUT' })).toBeChecked();
  expect(screen.getByRole('checkbox', { name: /M6/ })).not.toBeChecked();
});
